import { StyleSheet, View } from 'react-native';

import type { StatTile } from '@/exercises/detail/detailTexts';
import { plainSpaces } from '@/foundation/language/russian';
import { useTextScale } from '@/foundation/settings/useA11y';
import { face, inRow } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { Text } from '@/foundation/ui/Text';
import { tabular } from '@/foundation/ui/useWorkoutStyles';
import { readAsProps } from '@/platform/accessibility';

interface TilesProps {
  tiles: readonly StatTile[];
  /** One below the other, where side by side they would be too narrow. */
  rows: boolean;
}

const ONE_LINE = { numberOfLines: 1, adjustsFontSizeToFit: true, minimumFontScale: 0.6 };

export function Tiles({ tiles, rows }: TilesProps) {
  const { colors, ink, contrast, lines } = useTheme();
  const enoughForWords = { flexBasis: 80 * useTextScale() };
  const fitted = !rows && ONE_LINE;
  return (
    <View style={rows ? styles.stack : styles.side}>
      {tiles.map(({ label, value, unit, sub }) => {
        const figure = (
          <Text {...ONE_LINE} style={[styles.value, tabular, ink.text]}>
            {value}
            {unit !== '' && <Text style={[styles.unit, ink.muted]}>{unit}</Text>}
          </Text>
        );
        return (
          <View
            key={label}
            {...readAsProps(
              value.trim() ? plainSpaces(`${label}: ${value}${unit}, ${sub}`) : label,
            )}
            style={[
              styles.tile,
              { backgroundColor: colors.panel },
              contrast === 'high' && { borderWidth: lines.card, borderColor: colors.border },
              rows ? styles.row : styles.fill,
            ]}
          >
            <View style={[styles.words, rows && enoughForWords]}>
              <Text {...fitted} style={[styles.label, ink.muted]}>
                {label}
              </Text>
              {!rows && figure}
              <Text {...fitted} style={[styles.sub, ink.faint]}>
                {sub}
              </Text>
            </View>
            {rows && figure}
          </View>
        );
      })}
    </View>
  );
}

const styles = StyleSheet.create({
  side: { flexDirection: 'row', gap: 8 },
  stack: { gap: 8 },
  tile: { borderRadius: 14, paddingHorizontal: 12, paddingVertical: 10 },
  fill: { flex: 1 },
  row: { ...inRow, minHeight: 56, flexWrap: 'wrap', columnGap: 12 },
  words: { flexGrow: 1, flexShrink: 1, gap: 1 },
  label: face('semibold', 12),
  value: { flexShrink: 0, ...face('heavy', 19) },
  unit: face('bold', 13),
  sub: face('regular', 11),
});
