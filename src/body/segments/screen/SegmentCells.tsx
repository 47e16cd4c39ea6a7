import { StyleSheet, View } from 'react-native';

import { segmentCellTexts } from '@/body/segments/screen/cellTexts';
import type { Readings, ShownSegments } from '@/body/segments/screen/useShownSegments';
import { face } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { Text } from '@/foundation/ui/Text';
import { tabular } from '@/foundation/ui/useWorkoutStyles';
import { useIsCrowded } from '@/foundation/useIsCrowded';
import { readAsProps } from '@/platform/accessibility';
import type { SegmentKey } from '@/records/accountRecords';
import { SEGMENT_KEYS } from '@/training-data/bodyNorms';
import { useProgressStyles } from '@/workout-ui/progress/useProgressStyles';

/** Each side of the body below the side of the figure that shows it. */
const COLUMNS: readonly (readonly SegmentKey[])[] = [
  ['right_arm', 'right_leg'],
  ['trunk'],
  ['left_arm', 'left_leg'],
];

interface SegmentCellsProps {
  shown: ShownSegments;
  segments: Readings;
}

export function SegmentCells({ shown, segments }: SegmentCellsProps) {
  const columns = useIsCrowded() ? [SEGMENT_KEYS] : COLUMNS;
  return (
    <View style={styles.row}>
      {columns.map(keys => (
        <View key={keys[0]} style={styles.column}>
          {keys.map(segment => (
            <Cell key={segment} segment={segment} shown={shown} segments={segments} />
          ))}
        </View>
      ))}
    </View>
  );
}

function Cell({ segment, shown, segments }: SegmentCellsProps & { segment: SegmentKey }) {
  const { colors, ink } = useTheme();
  const text = useProgressStyles();
  const { tissue, prevSegments, norms, tones } = shown;
  const facts = { segment, tissue, segments, before: prevSegments, norm: norms[segment] };
  const { name, mass, aside, asideColor, spoken } = segmentCellTexts(facts, colors);
  return (
    <View {...readAsProps(spoken)} style={styles.cell}>
      <View style={[styles.tone, { backgroundColor: tones[segment] }]} />
      <View style={styles.words}>
        <Text style={text.tiny}>{name}</Text>
        <View style={styles.values}>
          <Text style={[styles.mass, tabular, ink.text]}>{mass}</Text>
          {aside !== '' && (
            <Text style={[styles.aside, tabular, { color: asideColor }]}>{aside}</Text>
          )}
        </View>
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', gap: 8 },
  column: { flex: 1, gap: 12 },
  cell: { flexDirection: 'row', gap: 7 },
  tone: { width: 3, borderRadius: 2 },
  words: { flex: 1, minWidth: 0 },
  values: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'baseline', columnGap: 6 },
  mass: face('heavy', 15),
  aside: face('bold', 12),
});
