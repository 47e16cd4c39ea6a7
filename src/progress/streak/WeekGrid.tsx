import { StyleSheet, View } from 'react-native';

import { monthShort } from '@/foundation/language/days';
import { face } from '@/foundation/theme/face';
import { fonts } from '@/foundation/theme/palettes';
import { useTheme } from '@/foundation/theme/useTheme';
import { Text } from '@/foundation/ui/Text';
import { useMeasuredSize } from '@/foundation/useMeasuredSize';
import { type StreakLine, streakLines } from '@/progress/streak/streakLines';
import { WeekCell } from '@/progress/streak/WeekCell';
import type { StreakModel, StreakWeek } from '@/training-data/weekStreak';

const GAP = 4;

interface WeekGridProps {
  model: StreakModel;
  weeks: readonly StreakWeek[];
  selected: number;
  onSelect: (position: number) => void;
}

/** The last weeks in a row, with lines under the runs. */
export function WeekGrid({ model, weeks, selected, onSelect }: WeekGridProps) {
  const [{ width }, onLayout] = useMeasuredSize();
  const cell = (width - GAP * (weeks.length - 1)) / weeks.length;
  const lines = streakLines(model, model.weeks.length - weeks.length);
  return (
    <View>
      <View onLayout={onLayout} style={styles.row}>
        {weeks.map((week, position) => (
          <WeekCell
            key={week.index}
            week={week}
            month={monthOf(week, weeks[position - 1])}
            selected={position === selected}
            onPress={() => onSelect(position)}
          />
        ))}
      </View>
      {width > 0 &&
        lines.map(line => <RunLine key={line.label} line={line} step={cell + GAP} width={width} />)}
    </View>
  );
}

function monthOf({ start }: StreakWeek, before?: StreakWeek): string {
  return before?.start.getMonth() === start.getMonth() ? '' : monthShort(start);
}

/** A line that begins at this week or later has its words at the right end. */
const RIGHT_HALF = 6;

interface RunLineProps {
  line: StreakLine;
  /** From one cell to the next. */
  step: number;
  width: number;
}

/** A line under the weeks of a run, with its words below. */
function RunLine({ line: { start, end, current, label }, step, width }: RunLineProps) {
  const { colors } = useTheme();
  const left = start * step;
  const length = (end - start + 1) * step - GAP;
  const place =
    start < RIGHT_HALF
      ? { paddingLeft: left }
      : ({ paddingRight: width - left - length, alignItems: 'flex-end' } as const);
  const fill = { width: length, backgroundColor: current ? colors.text : colors.controlBorder };
  const ink = current ? { color: colors.text, fontFamily: fonts.bold } : { color: colors.muted };
  return (
    <View style={[styles.line, place]}>
      <View style={[styles.bar, fill]} />
      <Text style={[styles.label, ink]}>{label}</Text>
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', gap: GAP },
  line: { marginTop: 8, gap: 4 },
  bar: { height: 2, borderRadius: 1 },
  label: face('regular', 11),
});
