import { useFocusEffect } from 'expo-router/react-navigation';
import { useCallback } from 'react';

import { useVandelorix } from '@/session/useVandelorix';

/**
 * Whether the shown data may be old. `failed`: the athlete's row could not be loaded. Once it loads
 * again, the session is told to ask the server too, because by itself it does so rarely.
 */
export function useMayBeOutdated(failed: boolean): boolean {
  const offline = useVandelorix(session => session.offline);
  const askSession = useVandelorix(session => session.refresh);
  const isBack = offline && !failed;
  useFocusEffect(useCallback(() => void (isBack && askSession()), [isBack, askSession]));
  return offline || failed;
}
