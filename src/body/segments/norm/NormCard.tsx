import { StyleSheet, View } from 'react-native';

import {
  type NormInputs,
  type NormRow,
  normRows,
  type NormTrackPlaces,
  visceralRow,
} from '@/body/segments/norm/normRows';
import { face, inRow } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { Text } from '@/foundation/ui/Text';
import { tabular } from '@/foundation/ui/useWorkoutStyles';
import { readAsProps } from '@/platform/accessibility';
import { ESTIMATE_BAND } from '@/training-data/bodyNorms';
import { CardHead } from '@/workout-ui/progress/CardHead';
import { useProgressStyles } from '@/workout-ui/progress/useProgressStyles';

interface NormCardProps extends Omit<NormInputs, 'colors'> {
  visceralLevel: number | null;
}

/** Each segment against the analyser's norm. */
export function NormCard({ visceralLevel, ...values }: NormCardProps) {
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
}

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
  const { ink } = useTheme();
  const text = useProgressStyles();
  const weight = row.bad ? styles.heavy : styles.plain;
  return (
    <View {...readAsProps(row.spoken)} style={styles.row}>
      <View style={styles.words}>
        <Text style={[styles.name, ink.text]}>{row.name}</Text>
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

const percent = (share: number) => `${share * 100}%` as const;

/** A value on its scale, with the norm as a band. */
function NormTrack({ from, to, dot, dotColor, vague }: NormTrackPlaces) {
  const { colors } = useTheme();
  return (
    <View style={styles.track}>
      <View style={[styles.line, { backgroundColor: colors.panelSoft }]} />
      {/* The dot stays within the line at both ends. */}
      <View style={styles.scale}>
        <View
          style={[
            styles.band,
            {
              left: percent(from),
              width: percent(to - from),
              backgroundColor: colors.controlBorder,
            },
            vague && styles.vague,
          ]}
        />
        <View
          style={[
            styles.dot,
            { left: percent(dot), backgroundColor: dotColor, borderColor: colors.panel },
          ]}
        />
      </View>
    </View>
  );
}

const DOT = 14;
const LINE = 6;

const styles = StyleSheet.create({
  card: { gap: 12 },
  note: { ...inRow, gap: 5 },
  swatch: { width: 16, height: 6, borderRadius: 2 },
  row: { gap: 4 },
  words: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'baseline', columnGap: 8 },
  name: face('semibold', 13),
  plain: face('regular', 12),
  heavy: face('heavy', 12),
  end: { marginLeft: 'auto' },
  measure: { ...inRow, gap: 10 },
  value: { minWidth: 42, textAlign: 'right' },
  track: { flex: 1, height: DOT, justifyContent: 'center' },
  line: { height: LINE, borderRadius: LINE / 2 },
  scale: { position: 'absolute', top: 0, bottom: 0, left: DOT / 2, right: DOT / 2 },
  band: { position: 'absolute', top: (DOT - LINE) / 2, height: LINE },
  vague: { opacity: 0.5 },
  dot: {
    position: 'absolute',
    width: DOT,
    height: DOT,
    marginLeft: -DOT / 2,
    borderRadius: DOT / 2,
    borderWidth: 2,
  },
});
