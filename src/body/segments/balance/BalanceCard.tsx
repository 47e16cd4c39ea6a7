import { StyleSheet, View } from 'react-native';

import { balanceNote, type BalanceRow, balanceRows } from '@/body/segments/balance/balance';
import { useLargeText } from '@/foundation/settings/useA11y';
import { face, inRow } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { Text } from '@/foundation/ui/Text';
import { tabular } from '@/foundation/ui/useWorkoutStyles';
import { readAsProps } from '@/platform/accessibility';
import Svg, { Line, Rect } from '@/platform/svg';
import type { SegmentReading, Tissue } from '@/records/accountRecords';
import { useProgressStyles } from '@/workout-ui/progress/useProgressStyles';

interface BalanceCardProps {
  segments: readonly SegmentReading[];
  /** Of the measurement before. */
  prevSegments: readonly SegmentReading[] | null;
  tissue: Tissue;
  hasPrev: boolean;
}

/** Right against left. */
export function BalanceCard({ segments, prevSegments, tissue, hasPrev }: BalanceCardProps) {
  const text = useProgressStyles();
  const rows = balanceRows(segments, tissue);
  const note = balanceNote(segments, hasPrev ? prevSegments : null, tissue);
  if (rows.length === 0) return null;
  return (
    <View style={[text.card, text.filled, styles.card]}>
      <Text accessibilityRole="header" style={text.title}>
        {tissue === 'muscle' ? 'Баланс правой и левой стороны' : 'Жир справа и слева'}
      </Text>
      {rows.map(row => (
        <Pair key={row.label} row={row} tissue={tissue} />
      ))}
      {note !== '' && <Text style={text.small}>{note}</Text>}
    </View>
  );
}

function Pair({ row, tissue }: { row: BalanceRow; tissue: Tissue }) {
  const { colors, ink } = useTheme();
  const large = useLargeText();
  const { label, verdict, bad, heavier } = row;
  const color = bad ? colors.worse : heavier ? colors.muted : colors.faint;
  return (
    <View {...readAsProps(row.spoken)} style={styles.pair}>
      <View style={styles.head}>
        <Text style={[styles.label, ink.text]}>{label}</Text>
        <Text style={[styles.verdict, bad && styles.heavy, { color }]}>{verdict}</Text>
      </View>
      <View style={styles.sides}>
        <Side mass={row.right} name="правая" />
        {!large && <BalanceTrack row={row} ticks={tissue === 'muscle'} />}
        <Side mass={row.left} name="левая" end />
      </View>
      {large && (
        <View style={styles.below}>
          <BalanceTrack row={row} ticks={tissue === 'muscle'} />
        </View>
      )}
    </View>
  );
}

function Side({ mass, name, end = false }: { mass: string; name: string; end?: boolean }) {
  const { ink } = useTheme();
  const text = useProgressStyles();
  return (
    <View style={[styles.side, end && styles.end]}>
      <Text style={[styles.mass, tabular, ink.text]}>{mass}</Text>
      <Text style={text.tiny}>{name}</Text>
    </View>
  );
}

const WIDTH = 120;
const MIDDLE = WIDTH / 2;
const HEIGHT = 16;
/** Percent that fills one half. */
const FULL = 10;
/** Percent that the ticks mark. */
const TICK = 5;
const SHORTEST = 3;

function barLength(difference: number): number {
  return Math.max(SHORTEST, (Math.min(FULL, difference) / FULL) * MIDDLE);
}

/** Grows from the middle towards the heavier side. */
function BalanceTrack({ row, ticks }: { row: BalanceRow; ticks: boolean }) {
  const { colors } = useTheme();
  const { heavier, difference, bad } = row;
  const length = barLength(difference);
  const tick = (TICK / FULL) * MIDDLE;
  return (
    <Svg width={WIDTH} height={HEIGHT} aria-hidden>
      <Rect y={5} width={WIDTH} height={6} rx={3} fill={colors.panelSoft} />
      {heavier && (
        <Rect
          x={heavier === 'right' ? MIDDLE - length : MIDDLE}
          y={5}
          width={length}
          height={6}
          rx={1.5}
          fill={bad ? colors.worse : colors.text}
        />
      )}
      {ticks &&
        [MIDDLE - tick, MIDDLE + tick].map(x => (
          <Line key={x} x1={x} x2={x} y1={3} y2={13} stroke={colors.faint} strokeWidth={1} />
        ))}
      <Line x1={MIDDLE} x2={MIDDLE} y2={HEIGHT} stroke={colors.muted} strokeWidth={1.5} />
    </Svg>
  );
}

const styles = StyleSheet.create({
  card: { gap: 12 },
  pair: { gap: 6 },
  head: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'baseline', columnGap: 10 },
  label: face('bold', 13),
  verdict: { flexShrink: 1, ...face('regular', 13) },
  heavy: face('heavy', 13),
  sides: { ...inRow, justifyContent: 'space-between', gap: 8 },
  side: { flex: 1 },
  end: { alignItems: 'flex-end' },
  mass: face('heavy', 15),
  below: { alignItems: 'center' },
});
