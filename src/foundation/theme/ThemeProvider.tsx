import {
  type ReactNode,
  useCallback,
  useEffect,
  useMemo,
  useRef,
  useState,
  useSyncExternalStore,
} from 'react';
import { useColorScheme } from 'react-native';

import { useA11y } from '@/foundation/settings/useA11y';
import { useUnits } from '@/foundation/settings/useAppSettings';
import { createTextStorage } from '@/foundation/store/textStorageService';
import {
  type ColorVision,
  type Contrast,
  linesFor,
  radius,
  spacing,
  type ThemeName,
  type ThemePreference,
  type ThemeValue,
} from '@/foundation/theme/palettes';
import { usePageLook } from '@/foundation/theme/usePageLook';
import { ThemeContext, themeLook, useTheme } from '@/foundation/theme/useTheme';
import { disk } from '@/platform/disk';
import { isPrinting, onPrinting } from '@/platform/printing';
import { readSecureSync, secureStore } from '@/platform/secureStore';

const THEME_KEY = 'vandelorix-theme';
const texts = createTextStorage(secureStore);

/** Nothing can be pressed there, and thin lines are strong enough. */
const PAPER = { screenOnly: { display: 'none' }, lines: linesFor('normal') } as const;

export function ThemeProvider({ children }: { children: ReactNode }) {
  const { themePreference, setThemePreference } = useThemePreference();
  const scheme = useColorScheme();
  const { highContrast, colorVision, reduceTransparency } = useA11y();
  const units = useUnits();
  // On paper everything is black on white.
  const isPaper = useSyncExternalStore(onPrinting, isPrinting, isPrinting);

  const systemTheme: ThemeName = scheme === 'light' ? 'light' : 'dark';
  const chosenTheme = themePreference === 'system' ? systemTheme : themePreference;
  const themeName = isPaper ? 'light' : chosenTheme;
  const contrast: Contrast = highContrast || isPaper ? 'high' : 'normal';

  const theme = useMemo<ThemeValue>(
    () => ({
      ...themeLook({ themeName, contrast, colorVision }, reduceTransparency),
      radius,
      spacing,
      units,
      themePreference,
      setThemePreference,
      ...(isPaper && PAPER),
    }),
    [
      isPaper,
      themeName,
      contrast,
      colorVision,
      reduceTransparency,
      units,
      themePreference,
      setThemePreference,
    ],
  );
  usePageLook(theme);

  return <ThemeContext value={theme}>{children}</ThemeContext>;
}

interface ThemeScopeProps {
  themeName: ThemeName;
  contrast?: Contrast;
  colorVision?: ColorVision;
  children: ReactNode;
}

/** Draws a part of a screen in another theme. */
export function ThemeScope({ themeName, children, ...look }: ThemeScopeProps) {
  const around = useTheme();
  const { reduceTransparency } = useA11y();
  const { contrast = around.contrast, colorVision = around.colorVision } = look;
  const scope = themeLook({ themeName, contrast, colorVision }, reduceTransparency);
  return <ThemeContext value={{ ...around, ...scope }}>{children}</ThemeContext>;
}

function useThemePreference() {
  // Read at once where possible, because a light app would begin with a black flash.
  const [themePreference, setPreference] = useState<ThemePreference>(
    () => preferenceIn(readSecureSync(THEME_KEY)) ?? 'dark',
  );
  const chosen = useRef(false);

  useEffect(() => {
    async function read() {
      chosen.current = false;
      const stored = preferenceIn(await texts.read(THEME_KEY));
      // A choice made while the store was still answering is newer than the stored one.
      if (stored && !chosen.current) setPreference(stored);
    }
    void read();
    disk.onChangedElsewhere(read);
  }, []);

  const setThemePreference = useCallback(async (choice: ThemePreference) => {
    chosen.current = true;
    setPreference(choice);
    await texts.write(THEME_KEY, choice);
  }, []);

  return { themePreference, setThemePreference };
}

function preferenceIn(stored: string | null): ThemePreference | null {
  return stored === 'light' || stored === 'dark' || stored === 'system' ? stored : null;
}
