import { createContext, useContext } from 'react';
import { StyleSheet } from 'react-native';

import {
  linesFor,
  radius,
  spacing,
  themePalettes,
  type ThemeValue,
} from '@/foundation/theme/palettes';

export const ThemeContext = createContext<ThemeValue>({
  colors: themePalettes.dark,
  contrast: 'normal',
  colorVision: 'normal',
  lines: linesFor('normal', StyleSheet.hairlineWidth),
  radius,
  spacing,
  units: 'metric',
  themeName: 'dark',
  themePreference: 'dark',
  setThemePreference: async () => undefined,
});

export function useTheme(): ThemeValue {
  return useContext(ThemeContext);
}
