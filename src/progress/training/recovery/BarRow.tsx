import { memo } from 'react';
import { StyleSheet, View } from 'react-native';

import { useTextScale } from '@/foundation/settings/useA11y';
import { face, inRow } from '@/foundation/theme/face';
import { intensityTone } from '@/foundation/theme/intensityLook';
import { useTheme } from '@/foundation/theme/useTheme';
import { Text } from '@/foundation/ui/Text';
import { readAsProps } from '@/platform/accessibility';
import { Bar } from '@/progress/training/recovery/Bar';
import { FirstLine } from '@/progress/training/recovery/FirstLine';
import { RECOVERY_LOOK } from '@/progress/training/recovery/recoveryLook';
import { barSpoken, sinceText } from '@/progress/training/recovery/recoveryTexts';
import type { RecoveryRow } from '@/training-data/recovery';

/** The width of the muscles' names beside their bars. */
export const useNameWidth = (): number => RECOVERY_LOOK.nameWidth * Math.max(1, useTextScale());

interface BarRowProps {
  row: RecoveryRow;
  now: Date;
  /** The name stands above its bar. */
  stacked: boolean;
  first: boolean;
}

/** One resting muscle. */
export const BarRow = memo(function BarRow({ row, now, stacked, first }: BarRowProps) {
  const { colors, ink } = useTheme();
  const nameWidth = useNameWidth();
  const rule = { borderTopColor: first ? 'transparent' : colors.panelSoft };
  return (
    <View
      {...readAsProps(barSpoken(row, now))}
      style={stacked ? [styles.stacked, rule] : styles.beside}
    >
      <View style={!stacked && { width: nameWidth }}>
        <Text style={[styles.muscle, ink.text]}>{row.name}</Text>
        <View style={styles.since}>
          <FirstLine textStyle={styles.sinceText}>
            <View
              style={[styles.dot, { backgroundColor: row.level ? colors.intensity : colors.faint }]}
            />
            <StackedDots levels={row.stacked} />
          </FirstLine>
          <Text style={[styles.sinceText, ink.faint]}>{sinceText(row, now)}</Text>
        </View>
      </View>
      <View style={!stacked && styles.slot}>
        <Bar row={row} />
      </View>
    </View>
  );
});

/** The earlier workouts that still weigh in. */
export function StackedDots({ levels }: { levels: RecoveryRow['stacked'] }) {
  const { colors } = useTheme();
  if (levels.length === 0) return null;
  return (
    <View aria-hidden style={styles.dots}>
      {levels.map((level, index) => (
        <View
          key={index}
          style={[
            styles.smallDot,
            { backgroundColor: level ? intensityTone(colors, level) : colors.faint },
          ]}
        />
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  beside: { ...inRow, gap: RECOVERY_LOOK.nameToBar },
  stacked: { paddingVertical: 8, gap: 4, borderTopWidth: 1 },
  slot: { flex: 1, minWidth: 0 },
  muscle: face('regular', 13, 16),
  since: { marginTop: 1, flexDirection: 'row', alignItems: 'flex-start', gap: 5 },
  sinceText: { flexShrink: 1, ...face('regular', 11, 14) },
  dot: { width: 7, height: 7, borderRadius: 3.5 },
  dots: { flexDirection: 'row', gap: 2 },
  smallDot: { width: 5, height: 5, borderRadius: 2.5 },
});
