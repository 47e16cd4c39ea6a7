import { ScrollView, StyleSheet } from 'react-native';
import { GestureDetector, useNativeGesture } from 'react-native-gesture-handler';

import type { ChartSeries } from '@/body/history/metricSeries';
import { Chip } from '@/foundation/ui/Chip';

interface MetricPillsProps {
  series: readonly ChartSeries[];
  chosen: string;
  onChoose: (id: string) => void;
  wide: boolean;
}

export function MetricPills({ series, chosen, onChoose, wide }: MetricPillsProps) {
  // A finger on the row moves the row, not the pages under it.
  const gesture = useNativeGesture({ disallowInterruption: true });
  return (
    <GestureDetector gesture={gesture}>
      <ScrollView
        horizontal
        showsHorizontalScrollIndicator={false}
        accessibilityRole="radiogroup"
        accessibilityLabel="Метрика"
        style={[styles.row, wide ? styles.high : styles.inCard]}
        contentContainerStyle={[styles.pills, !wide && styles.inset]}
      >
        {series.map(({ id, label }) => (
          <Chip key={id} label={label} on={id === chosen} onPress={() => onChoose(id)} />
        ))}
      </ScrollView>
    </GestureDetector>
  );
}

const styles = StyleSheet.create({
  row: { flexGrow: 0 },
  high: { minHeight: 44 },
  // The pills scroll up to the card's edge; the room above and below belongs to their touch areas.
  inCard: { marginHorizontal: -14, marginVertical: -4 },
  inset: { paddingHorizontal: 14, paddingVertical: 4 },
  pills: { gap: 8, alignItems: 'center' },
});
