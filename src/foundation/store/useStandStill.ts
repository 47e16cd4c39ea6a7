import { useNavigation } from 'expo-router';
import { useCallback, useContext } from 'react';

import { SightContext } from '@/foundation/store/useInSight';

/** Longer than another screen takes to open, on a slow phone too. */
const PATIENCE_MS = 1000;

/** Keeps the section from being redrawn while another screen takes its place. */
export function useStandStill(): () => void {
  const sight = useContext(SightContext);
  const navigation = useNavigation();
  return useCallback(() => {
    if (!sight) return;
    sight.show(false);
    // Ends after a while, because the other screen may wait for the network or never come.
    setTimeout(() => sight.show(navigation.isFocused()), PATIENCE_MS);
  }, [sight, navigation]);
}
