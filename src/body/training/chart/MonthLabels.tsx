import { StyleSheet, View } from 'react-native';

import { monthStarts } from '@/body/training/chart/stripShapes';
import type { WeekAxis } from '@/body/training/chart/weekAxis';
import { monthShort } from '@/foundation/language/days';
import { Text } from '@/foundation/ui/Text';
import { useMeasured } from '@/foundation/useMeasured';
import { useProgressStyles } from '@/workout-ui/progress/useProgressStyles';

/** The months under the strips. */
export function MonthLabels({ axis }: { axis: WeekAxis }) {
  const text = useProgressStyles();
  const [{ width }, onLayout] = useMeasured();
  return (
    <View aria-hidden onLayout={onLayout} style={styles.months}>
      {width > 0 &&
        monthStarts(axis, width).map(({ date, x }) => (
          <Text
            key={x}
            numberOfLines={1}
            maxFontSizeMultiplier={1.2}
            style={[text.tiny, styles.month, { left: Math.max(0, x - 2) }]}
          >
            {monthShort(date)}
          </Text>
        ))}
    </View>
  );
}

const styles = StyleSheet.create({
  months: { height: 16, overflow: 'hidden' },
  month: { position: 'absolute', top: 0 },
});
