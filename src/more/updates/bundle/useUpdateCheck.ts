import { useState } from 'react';

import { fetchUpdateNow } from '@/more/updates/bundle/bundleUpdateStore';
import { updates } from '@/platform/updates';

export interface UpdateCheck {
  /** This build can be updated. */
  available: boolean;
  state: 'idle' | 'checking' | 'latest' | 'error';
  check: () => Promise<void>;
}

/** The check that the user asks for. */
export function useUpdateCheck(): UpdateCheck {
  const [state, setState] = useState<UpdateCheck['state']>('idle');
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
