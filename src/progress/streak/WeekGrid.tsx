import { StyleSheet, View } from 'react-native';

import { monthShort, weekRange } from '@/foundation/language/days';
import { useAppSetting } from '@/foundation/settings/useAppSettings';
import { face } from '@/foundation/theme/face';
import { fonts } from '@/foundation/theme/palettes';
import { useTheme } from '@/foundation/theme/useTheme';
import { Pressable } from '@/foundation/ui/Pressable';
import { Text } from '@/foundation/ui/Text';
import { tabular } from '@/foundation/ui/useWorkoutStyles';
import { useMeasured } from '@/foundation/useMeasured';
import { type StreakLine, streakLines } from '@/progress/streak/streakLines';
import { countText, statusOf } from '@/progress/streak/weekTexts';
import type { StreakModel, StreakWeek } from '@/training-data/weekStreak';
import { WeekMark } from '@/workout-ui/progress/StreakMarks';

const GAP = 4;
/** From here a line's words stand at its right end. */
const RIGHT_HALF = 6;

interface WeekGridProps {
  model: StreakModel;
  weeks: readonly StreakWeek[];
  selected: number;
  onSelect: (position: number) => void;
}

/** The last weeks in a row, with lines under the runs. */
export function WeekGrid({ model, weeks, selected, onSelect }: WeekGridProps) {
  const [{ width }, onLayout] = useMeasured();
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

interface WeekCellProps {
  week: StreakWeek;
  month: string;
  selected: boolean;
  onPress: () => void;
}

function WeekCell({ week, month, selected, onPress }: WeekCellProps) {
  const { colors } = useTheme();
  const look = useAppSetting('streakLook');
  const frame = selected ? colors.text : week.current ? colors.border : 'transparent';
  const spoken = `${weekRange(week.start, true)}: ${countText(week)}, ${statusOf(week, colors).text}`;
  return (
    <Pressable
      accessibilityLabel={spoken}
      aria-selected={selected}
      onPress={onPress}
      style={[
        styles.cell,
        { borderColor: frame },
        selected && { backgroundColor: colors.panelSoft },
      ]}
    >
      <WeekMark look={look} week={week} goal={week.goal} />
      <Text
        scaleRole="nav"
        numberOfLines={1}
        style={[
          styles.date,
          tabular,
          week.current ? { color: colors.text, fontFamily: fonts.bold } : { color: colors.muted },
        ]}
      >
        {week.start.getDate()}
      </Text>
      <Text scaleRole="nav" numberOfLines={1} style={[styles.month, { color: colors.muted }]}>
        {month}
      </Text>
    </Pressable>
  );
}

interface RunLineProps {
  line: StreakLine;
  /** From one cell to the next. */
  step: number;
  width: number;
}

function RunLine({ line: { start, end, current, label }, step, width }: RunLineProps) {
  const { colors } = useTheme();
  const left = start * step;
  const length = (end - start + 1) * step - GAP;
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
  row: { flexDirection: 'row', gap: GAP },
  cell: {
    flex: 1,
    minWidth: 0,
    paddingVertical: 6,
    borderWidth: 1.5,
    borderRadius: 9,
    alignItems: 'center',
    gap: 2,
  },
  date: { ...face('regular', 10), textAlign: 'center' },
  month: { minHeight: 12, ...face('regular', 10, 12) },
  line: { marginTop: 8, gap: 4 },
  bar: { height: 2, borderRadius: 1 },
  label: face('regular', 11),
});
