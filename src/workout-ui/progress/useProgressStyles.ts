import { useMemo } from 'react';
import { StyleSheet } from 'react-native';

import { face } from '@/foundation/theme/face';
import { type Palette, radius } from '@/foundation/theme/palettes';
import { useTheme } from '@/foundation/theme/useTheme';
import { overline } from '@/foundation/ui/Overline';
import { tabular } from '@/foundation/ui/useWorkoutStyles';

function makeStyles({ border, faint, muted, panel, text }: Palette, outline: number) {
  const edge = { borderWidth: outline, borderColor: border };
  return StyleSheet.create({
    caption: { color: muted, ...face('heavy', 13) },
    overline: { ...overline, color: muted },
    card: { borderRadius: radius.lg, padding: 14 },
    filled: { backgroundColor: panel, ...edge },
    outlined: { borderWidth: 1, borderColor: border },
    small: { color: faint, ...face('regular', 12) },
    tiny: { color: faint, ...face('regular', 11) },
    body: { color: muted, ...face('regular', 13) },
    title: { color: text, ...face('heavy', 15) },
    strong: { color: text, ...face('heavy', 15), ...tabular },
    panel: { backgroundColor: panel, borderRadius: 16, padding: 14, ...edge },
    outline: { borderWidth: 1, borderColor: border, borderRadius: 16, padding: 14 },
    rowBetween: { flexDirection: 'row', alignItems: 'baseline', justifyContent: 'space-between' },
    tileGrid3: { flexDirection: 'row', gap: 8 },
    tile: {
      flex: 1,
      backgroundColor: panel,
      borderRadius: 14,
      paddingHorizontal: 12,
      paddingVertical: 10,
      ...edge,
    },
    tileValue: { color: text, ...face('heavy', 20), marginTop: 2, ...tabular },
    tileDelta: { color: muted, ...face('regular', 11), ...tabular },
  });
}

export function useProgressStyles(): ReturnType<typeof makeStyles> {
  const { colors, contrast, lines } = useTheme();
  // In high contrast panels have the colour of the page.
  const outline = contrast === 'high' ? lines.card : 0;
  return useMemo(() => makeStyles(colors, outline), [colors, outline]);
}
