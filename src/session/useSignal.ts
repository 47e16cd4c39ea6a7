import { useCallback, useContext } from 'react';

import { SessionStore } from '@/session/useVandelorix';

/** Whoever waits for a button longer than this presses it again. */
const PATIENCE_MS = 3000;

/**
 * Gives the question whether the server answers, for what can't be done without it. If it did not
 * lately, it is asked anew: the signal may be back.
 */
export function useSignal(): () => Promise<boolean> {
  const store = useContext(SessionStore);
  return useCallback(async () => {
    if (store?.get().sessionUnanswered) {
      const late = new Promise(resolve => setTimeout(resolve, PATIENCE_MS));
      await Promise.race([store.get().refresh(), late]);
    }
    return !store?.get().sessionUnanswered;
  }, [store]);
}
