import { setBackgroundColorAsync } from 'expo-system-ui';
import { useEffect } from 'react';

import type { ThemeValue } from '@/foundation/theme/palettes';

/** The ground under the app, seen for a moment when the phone turns or the keyboard goes. */
export function usePageLook({ colors }: ThemeValue) {
  useEffect(() => {
    setBackgroundColorAsync(colors.background).catch(() => undefined); // Only looks are lost.
  }, [colors.background]);
}
