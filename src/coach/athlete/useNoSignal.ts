import { useFocusEffect } from 'expo-router';
import { useCallback } from 'react';

import { useVandelorix } from '@/session/useVandelorix';

/**
 * Whether what is shown may be old. `failed`: the athlete's line was asked for in vain. The session asks so
 * seldom that a lost network would show long after its return, so it is told when that line has come.
 */
export function useNoSignal(failed: boolean): boolean {
  const offline = useVandelorix(session => session.offline);
  const askSession = useVandelorix(session => session.refresh);
  const isBack = offline && !failed;
  useFocusEffect(useCallback(() => void (isBack && askSession()), [isBack, askSession]));
  return offline || failed;
}
