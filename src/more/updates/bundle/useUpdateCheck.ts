import { useState } from 'react';

import { healthHealthGet } from '@/api/operations';
import { noAnswer } from '@/foundation/store/failures';
import { fetchRequestedUpdate } from '@/more/updates/bundle/bundleUpdateStore';
import { updates } from '@/platform/updates';

/** The check that the user asks for; `available` where this build can be updated. `offline` explains an error. */
export function useUpdateCheck() {
  const [state, setState] = useState<'idle' | 'checking' | 'latest' | 'error'>('idle');
  const [offline, setOffline] = useState(false);
  async function check() {
    if (!updates.enabled) return;
    setState('checking');
    try {
      setState((await fetchRequestedUpdate()) ? 'idle' : 'latest');
    } catch {
      // The phone's client tells of every failure alike, so the server is asked whether it is there.
      setOffline(await healthHealthGet().then(() => false, noAnswer));
      setState('error');
    }
  }
  return { available: updates.enabled, state, check, offline };
}
