import { useNavigation } from 'expo-router';
import { useCallback, useContext } from 'react';

import { VisibilityContext } from '@/foundation/store/useSubscribeWhileVisible';

/** Longer than another screen takes to open, on a slow phone too. */
const TIMEOUT_MS = 1000;

/** Keeps the section from being redrawn while another screen takes its place. */
export function useSectionFreezer(): () => void {
  const visibility = useContext(VisibilityContext);
  const navigation = useNavigation();
  return useCallback(() => {
    if (!visibility) return;
    visibility.show(false);
    // Ends after a while, because the other screen may wait for the network or never come.
    setTimeout(() => visibility.show(navigation.isFocused()), TIMEOUT_MS);
  }, [visibility, navigation]);
}
