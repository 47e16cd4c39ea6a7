import { StyleSheet, View } from 'react-native';

import { inRow } from '@/foundation/theme/face';
import { Text } from '@/foundation/ui/Text';
import Svg, { Line } from '@/platform/svg';
import { useProgressStyles } from '@/workout-ui/progress/useProgressStyles';

export interface LegendEntry {
  label: string;
  /** A swatch of this colour; without one the words stand alone. */
  fill?: string;
  edge?: string;
  wide?: boolean;
  /** A dashed line instead of a swatch. */
  dashed?: string;
}

/** What the colours of a figure mean. */
export function Legend({ entries }: { entries: readonly LegendEntry[] }) {
  const text = useProgressStyles();
  if (entries.length === 0) return null;
  return (
    <View style={styles.legend}>
      {entries.map(({ label, fill, edge, wide, dashed }) => (
        <View key={label} style={styles.entry}>
          {fill && (
            <View
              style={[
                styles.swatch,
                wide && styles.wide,
                { backgroundColor: fill },
                edge !== undefined && { borderWidth: 1, borderColor: edge },
              ]}
            />
          )}
          {dashed && (
            <Svg width={18} height={2} aria-hidden>
              <Line
                x2={18}
                y1={1}
                y2={1}
                stroke={dashed}
                strokeWidth={1.5}
                strokeDasharray={[3, 2.5]}
              />
            </Svg>
          )}
          <Text style={text.tiny}>{label}</Text>
        </View>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  legend: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'center', columnGap: 14 },
  entry: { ...inRow, gap: 5 },
  swatch: { width: 9, height: 9, borderRadius: 2 },
  wide: { width: 16 },
});
