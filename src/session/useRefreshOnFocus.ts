import { useFocusEffect } from 'expo-router/react-navigation';
import { useCallback } from 'react';

import { onForeground } from '@/platform/appState';
import { useVandelorix } from '@/session/useVandelorix';

/**
 * Loads whenever the screen or the app is opened again, and when the connection is back. The router's own
 * `useFocusEffect` would also redraw the whole page with every change of the address.
 */
export function useRefreshOnFocus(load: (isOffline: boolean) => void): void {
  const offline = useVandelorix(session => session.offline);
  useFocusEffect(
    useCallback(() => {
      const loadNow = () => load(offline);
      loadNow();
      return onForeground(loadNow);
    }, [load, offline]),
  );
}
