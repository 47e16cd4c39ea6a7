import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { inRow } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { Text } from '@/foundation/ui/Text';
import Svg, { Line } from '@/platform/svg';
import { useProgressStyles } from '@/workout-ui/progress/useProgressStyles';

/** `volumes`: the bars are there. */
export function ChartLegend({ volumes }: { volumes: boolean }) {
  const { colors } = useTheme();
  return (
    <View aria-hidden style={styles.legend}>
      <Item label="мышцы, замеры">
        <View style={[styles.line, { backgroundColor: colors.text }]} />
      </Item>
      {volumes && (
        <Item label="объём за неделю">
          <View style={[styles.swatch, { backgroundColor: colors.volumeSteps[2] }]} />
        </Item>
      )}
      <Item label="без замера">
        <Svg width={14} height={3}>
          <Line
            x2={14}
            y1={1.5}
            y2={1.5}
            stroke={colors.faint}
            strokeWidth={1.5}
            strokeDasharray={[3, 3]}
          />
        </Svg>
      </Item>
    </View>
  );
}

function Item({ label, children }: { label: string; children: ReactNode }) {
  const text = useProgressStyles();
  return (
    <View style={styles.item}>
      {children}
      <Text style={text.small}>{label}</Text>
    </View>
  );
}

const styles = StyleSheet.create({
  legend: { marginTop: 10, flexDirection: 'row', flexWrap: 'wrap', columnGap: 14, rowGap: 6 },
  item: { ...inRow, gap: 6 },
  line: { width: 14, height: 3, borderRadius: 1.5 },
  swatch: { width: 10, height: 10, borderRadius: 2 },
});
