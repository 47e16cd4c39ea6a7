import { useState } from 'react';

import { fetchUpdateNow } from '@/more/updates/bundle/bundleUpdateStore';
import { updates } from '@/platform/updates';

/** The check that the user asks for; `available` where this build can be updated. */
export function useUpdateCheck() {
  const [state, setState] = useState<'idle' | 'checking' | 'latest' | 'error'>('idle');
  async function check() {
    if (!updates.enabled) return;
    setState('checking');
    try {
      setState((await fetchUpdateNow()) ? 'idle' : 'latest');
    } catch {
      setState('error');
    }
  }
  return { available: updates.enabled, state, check };
}
