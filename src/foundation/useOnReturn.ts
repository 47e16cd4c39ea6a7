import { useFocusEffect } from 'expo-router';
import { useCallback, useRef } from 'react';

import { onForeground } from '@/platform/appState';

/**
 * Calls `ask` whenever the screen comes back into sight, but not when it opens; unless `appToo` is
 * false, also when the app does.
 */
export function useOnReturn(ask: () => unknown, appToo = true): void {
  const wasAway = useRef(false);
  useFocusEffect(
    useCallback(() => {
      if (wasAway.current) ask();
      wasAway.current = true;
      return appToo ? onForeground(() => void ask()) : undefined;
    }, [ask, appToo]),
  );
}
