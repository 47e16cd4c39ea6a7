import { useFocusEffect, useRouter } from 'expo-router';
import { useCallback, useEffect } from 'react';

import { resetTo } from '@/session/resetTo';
import { useVandelorix } from '@/session/useVandelorix';

/**
 * A link may open an athlete's screen while the coach's own diary is open, where a plan would go
 * into the wrong calendar: then the list of athletes opens instead. `/athlete` needs no such help,
 * because it opens the diary that it names.
 */
export function useRedirectToAthletes(route: string, isForeignOpen: boolean) {
  const router = useRouter();
  const ensureLoaded = useVandelorix(session => session.ensureLoaded);
  const isAthletes = route.startsWith('athlete-');
  // Loads the session only for these screens: others may be open to people without an account, whom
  // it would lead away.
  useEffect(() => {
    if (isAthletes) ensureLoaded();
  }, [isAthletes, ensureLoaded]);
  const isKnown = useVandelorix(session => session.selectedProfile !== null && !session.loading);
  const isLost = isKnown && !isForeignOpen && isAthletes;
  useFocusEffect(
    useCallback(() => {
      if (isLost) resetTo(router, '/athletes');
    }, [isLost, router]),
  );
}
