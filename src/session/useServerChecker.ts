import { useCallback, useContext } from 'react';

import { SessionStoreContext } from '@/session/useVandelorix';

/** Whoever waits for a button longer than this presses it again. */
const TIMEOUT_MS = 3000;

/**
 * Gives a function that tells whether the server answers, for what can't be done without it. If it
 * didn't last time, the function asks again first: the connection may be back.
 */
export function useServerChecker(): () => Promise<boolean> {
  const store = useContext(SessionStoreContext);
  return useCallback(async () => {
    if (store?.get().sessionUnanswered) {
      const late = new Promise(resolve => setTimeout(resolve, TIMEOUT_MS));
      await Promise.race([store.get().refresh(), late]);
    }
    return !store?.get().sessionUnanswered;
  }, [store]);
}
