import { useState } from 'react';

import { healthHealthGet } from '@/api/operations';
import { noAnswer } from '@/foundation/store/failures';
import { fetchUpdateNow } from '@/more/updates/bundle/bundleUpdateStore';
import { updates } from '@/platform/updates';

/** The check that the user asks for; `available` where this build can be updated. */
export function useUpdateCheck() {
  const [state, setState] = useState<'idle' | 'checking' | 'latest' | 'offline' | 'error'>('idle');
  async function check() {
    if (!updates.enabled) return;
    setState('checking');
    try {
      setState((await fetchUpdateNow()) ? 'idle' : 'latest');
    } catch {
      // The phone's client tells of every failure alike, so the server is asked whether it is there.
      const isAway = await healthHealthGet().then(() => false, noAnswer);
      setState(isAway ? 'offline' : 'error');
    }
  }
  return { available: updates.enabled, state, check };
}
