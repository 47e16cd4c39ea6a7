import { useEffect, useMemo, useState } from 'react';
import { StyleSheet, type TextStyle, type ViewStyle } from 'react-native';

import { useTextScale } from '@/foundation/settings/useA11y';
import { fonts, type Palette, radius } from '@/foundation/theme/palettes';
import { useTheme } from '@/foundation/theme/useTheme';

/** For figures that change in place: the text then doesn't move. */
export const tabular: TextStyle = { fontVariant: ['tabular-nums'] };

export function makeText(palette: Palette) {
  return StyleSheet.create({
    h1: { color: palette.text, fontFamily: fonts.heavy, fontSize: 28, letterSpacing: -0.5 },
    h2: { color: palette.text, fontFamily: fonts.bold, fontSize: 20, letterSpacing: -0.3 },
    h3: { color: palette.text, fontFamily: fonts.bold, fontSize: 16 },
    body: { color: palette.text, fontFamily: fonts.regular, fontSize: 15 },
    muted: { color: palette.muted, fontFamily: fonts.regular, fontSize: 14 },
    faint: { color: palette.faint, fontFamily: fonts.regular, fontSize: 12 },
    overline: {
      color: palette.muted,
      fontFamily: fonts.semibold,
      fontSize: 12,
      letterSpacing: 0.6,
      textTransform: 'uppercase',
    },
    link: { color: palette.muted, fontFamily: fonts.heavy, fontSize: 14 },
    panel: {
      backgroundColor: palette.panel,
      borderColor: palette.border,
      borderRadius: radius.xl,
      borderWidth: StyleSheet.hairlineWidth,
    },
  });
}

export function useWorkoutStyles(): ReturnType<typeof makeText> {
  const { colors } = useTheme();
  return useMemo(() => makeText(colors), [colors]);
}

const ONE_LINE = { numberOfLines: 1, adjustsFontSizeToFit: true, minimumFontScale: 0.8 };

/** For texts whose last words matter: long ones get smaller, and enlarged ones take more lines. */
export function useOneLine(): typeof ONE_LINE | undefined {
  return useTextScale() > 1 ? undefined : ONE_LINE;
}

/** On a dark ground the fill alone sets a card off. */
export function useSurface(): ViewStyle {
  const { colors, contrast, lines, themeName } = useTheme();
  return useMemo(
    () => ({
      backgroundColor: colors.panel,
      ...((themeName === 'light' || contrast === 'high') && {
        borderColor: colors.border,
        borderWidth: lines.card,
      }),
    }),
    [colors, contrast, lines.card, themeName],
  );
}

export function useNow(intervalMs = 1000): number {
  const [now, setNow] = useState(Date.now);
  useEffect(() => {
    const timer = setInterval(() => setNow(Date.now()), intervalMs);
    return () => clearInterval(timer);
  }, [intervalMs]);
  return now;
}
