import { useFocusEffect, useRouter } from 'expo-router';
import { useCallback, useEffect } from 'react';

import { resetTo } from '@/session/resetTo';
import { useVandelorix } from '@/session/useVandelorix';

/**
 * An address from elsewhere may open an athlete's screen over one's own diary: nothing there would
 * lead on, and a plan would go into the wrong calendar. `/athlete` itself opens the diary it names.
 */
export function useBackToAthletes(route: string, isForeignOpen: boolean) {
  const router = useRouter();
  const ensureLoaded = useVandelorix(session => session.ensureLoaded);
  const isAthletes = route.startsWith('athlete-');
  // Other screens may need no account: who has none would be led away from them.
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
