import { memo, useMemo } from 'react';
import { StyleSheet, View } from 'react-native';

import { balanceNote, type BalanceRow, balanceRows } from '@/body/segments/balance/balance';
import { BalanceTrack } from '@/body/segments/balance/BalanceTrack';
import { useLargeText } from '@/foundation/settings/useA11y';
import { useUnits } from '@/foundation/settings/useAppSettings';
import { face } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { Text } from '@/foundation/ui/Text';
import { tabular } from '@/foundation/ui/useWorkoutStyles';
import { readAs } from '@/platform/accessibility';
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
export const BalanceCard = memo(function BalanceCard({
  segments,
  prevSegments,
  tissue,
  hasPrev,
}: BalanceCardProps) {
  const text = useProgressStyles();
  const units = useUnits();
  const before = hasPrev ? prevSegments : null;
  const { rows, note } = useMemo(
    () => ({
      rows: balanceRows(segments, tissue),
      note: balanceNote(segments, before, tissue),
    }),
    // oxlint-disable-next-line react/exhaustive-deps -- the texts are written in these units
    [segments, before, tissue, units],
  );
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
});

function Pair({ row, tissue }: { row: BalanceRow; tissue: Tissue }) {
  const { colors } = useTheme();
  const large = useLargeText();
  const { label, verdict, bad, heavier } = row;
  const color = bad ? colors.worse : heavier ? colors.muted : colors.faint;
  return (
    <View {...readAs(row.spoken)} style={styles.pair}>
      <View style={styles.head}>
        <Text style={[styles.label, { color: colors.text }]}>{label}</Text>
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
  const { colors } = useTheme();
  const text = useProgressStyles();
  return (
    <View style={[styles.side, end && styles.end]}>
      <Text style={[styles.mass, tabular, { color: colors.text }]}>{mass}</Text>
      <Text style={text.tiny}>{name}</Text>
    </View>
  );
}

const styles = StyleSheet.create({
  card: { gap: 12 },
  pair: { gap: 6 },
  head: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'baseline', columnGap: 10 },
  label: face('bold', 13),
  verdict: { flexShrink: 1, ...face('regular', 13) },
  heavy: face('heavy', 13),
  sides: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', gap: 8 },
  side: { flex: 1 },
  end: { alignItems: 'flex-end' },
  mass: face('heavy', 15),
  below: { alignItems: 'center' },
});
