import { useFocusEffect } from 'expo-router';
import { useCallback, useRef } from 'react';

import { onForeground } from '@/platform/appState';

/** Calls `ask` whenever the screen or the app comes back into sight, but not when the screen opens. */
export function useOnReturn(ask: () => unknown): void {
  const wasAway = useRef(false);
  useFocusEffect(
    useCallback(() => {
      if (wasAway.current) ask();
      wasAway.current = true;
      return onForeground(() => void ask());
    }, [ask]),
  );
}
