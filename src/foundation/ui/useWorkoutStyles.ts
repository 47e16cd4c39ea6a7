import { StyleSheet, type TextStyle, type ViewStyle } from 'react-native';

import { useTextScale } from '@/foundation/settings/useA11y';
import { face } from '@/foundation/theme/face';
import { type Palette, radius } from '@/foundation/theme/palettes';
import { useTheme } from '@/foundation/theme/useTheme';
import { overline } from '@/foundation/ui/Overline';

/** For figures that change in place: the text then doesn't move. */
export const tabular: TextStyle = { fontVariant: ['tabular-nums'] };

const made = new WeakMap<Palette, ReturnType<typeof makeText>>();

export function makeText(palette: Palette) {
  return StyleSheet.create({
    h1: { color: palette.text, ...face('heavy', 28), letterSpacing: -0.5 },
    h2: { color: palette.text, ...face('bold', 20), letterSpacing: -0.3 },
    h3: { color: palette.text, ...face('bold', 16) },
    body: { color: palette.text, ...face('regular', 15) },
    muted: { color: palette.muted, ...face('regular', 14) },
    faint: { color: palette.faint, ...face('regular', 12) },
    overline: { ...overline, color: palette.muted },
    link: { color: palette.muted, ...face('heavy', 14) },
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
  const text = made.get(colors) ?? makeText(colors);
  made.set(colors, text);
  return text;
}

const ONE_LINE = { numberOfLines: 1, adjustsFontSizeToFit: true, minimumFontScale: 0.8 };

/** For texts whose last words matter: long ones get smaller, and enlarged ones take more lines. */
export function useOneLineProps(): typeof ONE_LINE | undefined {
  return useTextScale() > 1 ? undefined : ONE_LINE;
}

/** On a dark ground the fill alone sets a card off. */
export function useSurface(): ViewStyle {
  const { colors, contrast, lines, themeName } = useTheme();
  const edge = { borderColor: colors.border, borderWidth: lines.card };
  return {
    backgroundColor: colors.panel,
    ...((themeName === 'light' || contrast === 'high') && edge),
  };
}
