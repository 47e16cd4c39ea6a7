import { useFocusEffect } from 'expo-router/react-navigation';
import { useCallback, useRef } from 'react';

import { onForeground } from '@/platform/appState';

/** Calls `ask` whenever the screen is shown again, but not when it opens; with `appToo`, also when the app is. */
export function useOnScreenReturn(ask: () => unknown, appToo = true): void {
  const wasAway = useRef(false);
  useFocusEffect(
    useCallback(() => {
      if (wasAway.current) ask();
      wasAway.current = true;
      return appToo ? onForeground(() => void ask()) : undefined;
    }, [ask, appToo]),
  );
}
