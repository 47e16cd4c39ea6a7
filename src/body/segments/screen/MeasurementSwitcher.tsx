import { StyleSheet, View } from 'react-native';

import { MeasurementStep } from '@/body/MeasurementStep';
import { switcherTexts } from '@/body/segments/screen/switcherTexts';
import type { ShownSegments } from '@/body/segments/screen/useShownSegments';
import { face } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { Text } from '@/foundation/ui/Text';
import { useProgressStyles } from '@/workout-ui/progress/useProgressStyles';

/** Steps between the measurements that have segments. */
export function MeasurementSwitcher({ shown }: { shown: ShownSegments }) {
  const { colors } = useTheme();
  const text = useProgressStyles();
  const { title, note } = switcherTexts(shown);
  return (
    <View role="group" accessibilityLabel="Замер" style={styles.row}>
      <MeasurementStep back to={shown.previous} />
      <View style={styles.day}>
        <Text style={[styles.title, { color: colors.text }]}>{title}</Text>
        <Text style={text.small}>{note}</Text>
      </View>
      <MeasurementStep to={shown.next} />
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', justifyContent: 'center', gap: 4 },
  // The arrows stay where they are, whatever the date.
  day: { minWidth: 190, flexShrink: 1, alignItems: 'center' },
  title: { textAlign: 'center', ...face('heavy', 15) },
});
