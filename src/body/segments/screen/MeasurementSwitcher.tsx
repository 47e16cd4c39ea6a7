import { StyleSheet, View } from 'react-native';

import { MeasurementArrow } from '@/body/MeasurementArrow';
import type { ShownSegments } from '@/body/segments/screen/useShownSegments';
import { dateLong } from '@/foundation/language/days';
import { NBSP } from '@/foundation/language/russian';
import { face, inRow } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { Text } from '@/foundation/ui/Text';
import { useProgressStyles } from '@/workout-ui/progress/useProgressStyles';

/** Steps between the measurements that have segments. */
export function MeasurementSwitcher({ shown }: { shown: ShownSegments }) {
  const { ink } = useTheme();
  const text = useProgressStyles();
  const { title, note } = switcherTexts(shown);
  return (
    <View role="group" accessibilityLabel="Замер" style={styles.row}>
      <MeasurementArrow back to={shown.previous} />
      <View style={styles.day}>
        <Text style={[styles.title, ink.text]}>{title}</Text>
        {/* An empty line keeps its height, so that nothing jumps when its words come. */}
        <Text style={text.small}>{note || NBSP}</Text>
      </View>
      <MeasurementArrow to={shown.next} />
    </View>
  );
}

/** Which measurement is shown, and with which it is compared. */
function switcherTexts(shown: ShownSegments): { title: string; note: string } {
  const { measurement, segments, previous, previousIsComing, loading, failure } = shown;
  // The selected measurement may have no segments: then an earlier one is shown.
  if (loading) return { title: 'Замер', note: 'Загрузка сегментов…' };
  if (!measurement && failure) return { title: 'Замер', note: '' };
  if (!measurement) return { title: 'Замеров пока нет', note: 'без сегментов' };
  const title = `Замер ${dateLong(measurement.measured_on)}`;
  if (!segments) return { title, note: failure ? '' : 'без сегментов' };
  if (previous) return { title, note: `к${NBSP}${dateLong(previous.measured_on)}` };
  return { title, note: previousIsComing ? '' : 'первый замер' };
}

const styles = StyleSheet.create({
  row: { ...inRow, justifyContent: 'center', gap: 4 },
  // The arrows stay where they are, whatever the date.
  day: { minWidth: 190, flexShrink: 1, alignItems: 'center' },
  title: { textAlign: 'center', ...face('heavy', 15) },
});
