import { useRouter } from 'expo-router';
import { Platform } from 'react-native';

import type { SectionId } from '@/navigation/sections';

/** Gives a function that leads from a screen above the tabs to one of the sections. */
export function useOpenSection(): (id: SectionId) => void {
  const router = useRouter();
  return id => {
    // In a browser the screens above the tabs are closed first, so that the back button leads to the
    // section that is left and not out of the app. A phone does so by itself, and would ask twice
    // about unsaved changes.
    if (Platform.OS === 'web' && router.canDismiss()) router.dismissAll();
    // Goes back to the tabs that are open: new ones would keep the old screens alive under them.
    router.dismissTo(`/(tabs)/${id}`);
  };
}
