import { createContext, useContext } from 'react';
import { StyleSheet } from 'react-native';

import {
  inkStyles,
  linesFor,
  paletteFor,
  radius,
  spacing,
  type ThemeValue,
} from '@/foundation/theme/palettes';

type Look = Pick<ThemeValue, 'themeName' | 'contrast' | 'colorVision'>;

/** All that follows from the name of a theme, its contrast and the user's colour vision. */
export function themeLook(look: Look, reduceTransparency = false) {
  const colors = paletteFor(look.themeName, look.contrast, look.colorVision, reduceTransparency);
  const lines = linesFor(look.contrast, StyleSheet.hairlineWidth);
  return { ...look, colors, ink: inkStyles(colors), lines };
}

export const ThemeContext = createContext<ThemeValue>({
  ...themeLook({ themeName: 'dark', contrast: 'normal', colorVision: 'normal' }),
  radius,
  spacing,
  units: 'metric',
  themePreference: 'dark',
  setThemePreference: async () => undefined,
});

/** In a component that writes weights or distances too: it is drawn again with other units. */
export function useTheme(): ThemeValue {
  return useContext(ThemeContext);
}
