import { type Href, useFocusEffect, useRouter } from 'expo-router';
import { useCallback, useEffect } from 'react';

import { resetTo } from '@/session/resetTo';
import { useVandelorix } from '@/session/useVandelorix';

/**
 * A browser that loads an athlete's screen anew has one's own diary open: nothing there would lead
 * on, and a plan would go into the wrong calendar. The athlete's own screen opens his diary by itself.
 */
export function useBackToAthletes(route: string, isForeignOpen: boolean) {
  const router = useRouter();
  const ensureLoaded = useVandelorix(session => session.ensureLoaded);
  useEffect(ensureLoaded, [ensureLoaded]);
  const isKnown = useVandelorix(session => session.selectedProfile !== null && !session.loading);
  const isLost = isKnown && !isForeignOpen && route.startsWith('athlete-');
  useFocusEffect(
    useCallback(() => {
      if (isLost) resetTo(router, '/athletes' as Href);
    }, [isLost, router]),
  );
}
