import { StyleSheet, View } from 'react-native';

import { face } from '@/foundation/theme/face';
import { fonts } from '@/foundation/theme/palettes';
import { useTheme } from '@/foundation/theme/useTheme';
import { Text } from '@/foundation/ui/Text';
import type { StreakLine } from '@/progress/streak/streakLines';

/** A line that begins at this week or later has its words at the right end. */
const RIGHT_HALF = 6;

interface RunLineProps {
  line: StreakLine;
  /** From one cell to the next. */
  step: number;
  /** Between two cells. */
  gap: number;
  width: number;
}

/** A line under the weeks of a run, with its words below. */
export function RunLine({ line: { start, end, current, label }, step, gap, width }: RunLineProps) {
  const { colors } = useTheme();
  const left = start * step;
  const length = (end - start + 1) * step - gap;
  const toRight = start >= RIGHT_HALF;
  return (
    <View style={styles.line}>
      <View
        style={[
          styles.bar,
          {
            marginLeft: left,
            width: length,
            backgroundColor: current ? colors.text : colors.controlBorder,
          },
        ]}
      />
      <Text
        style={[
          styles.label,
          toRight
            ? { marginRight: width - left - length, textAlign: 'right' }
            : { marginLeft: left },
          current ? { color: colors.text, fontFamily: fonts.bold } : { color: colors.muted },
        ]}
      >
        {label}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  line: { marginTop: 8, gap: 4 },
  bar: { height: 2, borderRadius: 1 },
  label: face('regular', 11),
});
