import { useFocusEffect } from 'expo-router';
import { useCallback } from 'react';

const RETRY_MS = 15_000;

/** Nobody should have to pull the list to learn that the connection is back; unseen it costs nothing. */
export function useAskingAgain(failed: boolean, ask: () => void): void {
  useFocusEffect(
    useCallback(() => {
      if (!failed) return undefined;
      const timer = setInterval(ask, RETRY_MS);
      return () => clearInterval(timer);
    }, [failed, ask]),
  );
}
