import { memo } from 'react';
import { StyleSheet, View } from 'react-native';

import { type NormRow, normRows, visceralRow } from '@/body/segments/norm/normRows';
import { NormTrack } from '@/body/segments/norm/NormTrack';
import type { SegmentNorms } from '@/body/segments/segmentNorms';
import { face } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { Text } from '@/foundation/ui/Text';
import { tabular } from '@/foundation/ui/useWorkoutStyles';
import { readAs } from '@/platform/accessibility';
import type { SegmentReading, Tissue } from '@/records/accountRecords';
import { ESTIMATE_BAND, type FatCuts } from '@/training-data/bodyNorms';
import { CardHead } from '@/workout-ui/progress/CardHead';
import { useProgressStyles } from '@/workout-ui/progress/useProgressStyles';

interface NormCardProps {
  segments: readonly SegmentReading[];
  norms: SegmentNorms;
  /** Where this diary's fat parts into low, normal and high. */
  ownCuts: FatCuts | null;
  tissue: Tissue;
  visceralLevel: number | null;
}

/** Each segment against the analyser's norm. */
export const NormCard = memo(function NormCard({ visceralLevel, ...values }: NormCardProps) {
  const { colors } = useTheme();
  const text = useProgressStyles();
  const rows = normRows({ ...values, colors });
  if (visceralLevel !== null) rows.push(visceralRow(visceralLevel, colors));
  if (rows.length === 0) return null;
  const muscle = values.tissue === 'muscle';
  return (
    <View style={[text.card, text.filled, styles.card]}>
      <CardHead
        title={muscle ? 'Мышцы к норме InBody' : 'Жир к норме InBody'}
        note={muscle ? <BandNote /> : 'по отчёту InBody'}
      />
      {rows.map(row => (
        <Row key={row.key} row={row} />
      ))}
    </View>
  );
});

function BandNote() {
  const { colors } = useTheme();
  const text = useProgressStyles();
  const { lo, hi } = ESTIMATE_BAND.muscle;
  return (
    <View style={styles.note}>
      <View style={[styles.swatch, { backgroundColor: colors.controlBorder }]} />
      <Text style={text.tiny}>{`норма ${lo}–${hi}%`}</Text>
    </View>
  );
}

function Row({ row }: { row: NormRow }) {
  const { colors } = useTheme();
  const text = useProgressStyles();
  const weight = row.bad ? styles.heavy : styles.plain;
  return (
    <View {...readAs(row.spoken)} style={styles.row}>
      <View style={styles.words}>
        <Text style={[styles.name, { color: colors.text }]}>{row.name}</Text>
        {row.verdict !== '' && <Text style={[weight, { color: row.color }]}>{row.verdict}</Text>}
        {row.hint !== '' && <Text style={[text.tiny, styles.end]}>{row.hint}</Text>}
      </View>
      <View style={styles.measure}>
        <NormTrack {...row.track} />
        <Text style={[styles.value, weight, tabular, { color: row.color }]}>{row.value}</Text>
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  card: { gap: 12 },
  note: { flexDirection: 'row', alignItems: 'center', gap: 5 },
  swatch: { width: 16, height: 6, borderRadius: 2 },
  row: { gap: 4 },
  words: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'baseline', columnGap: 8 },
  name: face('semibold', 13),
  plain: face('regular', 12),
  heavy: face('heavy', 12),
  end: { marginLeft: 'auto' },
  measure: { flexDirection: 'row', alignItems: 'center', gap: 10 },
  value: { minWidth: 42, textAlign: 'right' },
});
