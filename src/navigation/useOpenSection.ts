import { useRouter } from 'expo-router';
import { useCallback } from 'react';
import { Platform } from 'react-native';

import type { SectionId } from '@/navigation/sections';

/** From a screen that lies above the tabs to one of the sections. */
export function useOpenSection(): (id: SectionId) => void {
  const router = useRouter();
  return useCallback(
    id => {
      // The browser's way back then leads to the section that is left, not out of the app. A phone's
      // does so anyway, and the phone would ask twice about unsaved changes.
      if (Platform.OS === 'web' && router.canDismiss()) router.dismissAll();
      // Not one more set of tabs: the screens under it would go on living.
      router.dismissTo(`/(tabs)/${id}`);
    },
    [router],
  );
}
