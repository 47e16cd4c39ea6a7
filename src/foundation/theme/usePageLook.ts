import { NavigationBar } from 'expo-navigation-bar';
import { setBackgroundColorAsync } from 'expo-system-ui';
import { useEffect } from 'react';
import { Appearance } from 'react-native';

import type { ThemeValue } from '@/foundation/theme/palettes';

/** What the phone draws itself: the ground under the app, its own buttons, dialogs, and the bars of sheets. */
export function usePageLook({ colors, themeName, themePreference }: ThemeValue) {
  useEffect(() => {
    setBackgroundColorAsync(colors.background).catch(() => undefined); // Only looks are lost.
  }, [colors.background]);
  useEffect(
    () => Appearance.setColorScheme(themePreference === 'system' ? 'unspecified' : themePreference),
    [themePreference],
  );
  // The style names the colour of the system's buttons, not that of the ground.
  useEffect(() => NavigationBar.setStyle(themeName === 'dark' ? 'light' : 'dark'), [themeName]);
}
