import { memo } from 'react';
import { StyleSheet, View } from 'react-native';

import { typo } from '@/foundation/language/russian';
import { useTextScale } from '@/foundation/settings/useA11y';
import { face } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { Text } from '@/foundation/ui/Text';
import { tabular } from '@/foundation/ui/useWorkoutStyles';
import { readAsProps } from '@/platform/accessibility';
import {
  thisWeekRangeText,
  type WeekPair,
  weekStats,
  type WeekTile,
} from '@/progress/training/weekStats';
import { useProgressStyles } from '@/workout-ui/progress/useProgressStyles';

/** This week against the same part of the last one. */
export const FoldWeekCard = memo(function FoldWeekCard({ week }: { week: WeekPair }) {
  const text = useProgressStyles();
  return (
    <View style={[text.card, text.filled, styles.card]}>
      <View style={text.rowBetween}>
        <Text accessibilityRole="header" style={text.title}>
          Эта неделя
        </Text>
        <Text style={text.small}>{thisWeekRangeText()}</Text>
      </View>
      <Text aria-hidden style={[text.tiny, styles.caption]}>
        {typo('к прошлой')}
      </Text>
      <View style={styles.rows}>
        {weekStats(week).map((tile, index) => (
          <WeekRow key={tile.label} tile={tile} first={index === 0} />
        ))}
      </View>
    </View>
  );
});

function WeekRow({ tile, first }: { tile: WeekTile; first: boolean }) {
  const { colors, ink } = useTheme();
  const deltaWidth = { width: 84 * Math.max(1, useTextScale()) };
  const { label, value, delta, lower } = tile;
  return (
    <View
      {...readAsProps(`${label}: ${value}, к прошлой неделе ${delta}`)}
      style={[styles.row, { borderTopColor: first ? colors.border : colors.panelSoft }]}
    >
      <Text style={[styles.label, ink.muted]}>{label}</Text>
      <Text numberOfLines={1} style={[styles.value, tabular, ink.text]}>
        {value}
      </Text>
      <Text
        numberOfLines={1}
        adjustsFontSizeToFit
        style={[styles.delta, deltaWidth, tabular, lower ? ink.muted : ink.text]}
      >
        {delta}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  card: { flexGrow: 1, paddingBottom: 6 },
  caption: { marginTop: 8, textAlign: 'right' },
  rows: { flexGrow: 1, justifyContent: 'space-evenly' },
  row: {
    paddingVertical: 9,
    borderTopWidth: 1,
    flexDirection: 'row',
    alignItems: 'baseline',
    gap: 8,
  },
  label: { flex: 1, minWidth: 0, ...face('regular', 14) },
  value: face('heavy', 22),
  delta: { ...face('bold', 13), textAlign: 'right' },
});
