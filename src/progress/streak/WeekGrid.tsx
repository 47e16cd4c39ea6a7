import { StyleSheet, View } from 'react-native';

import { monthShort } from '@/foundation/language/days';
import { useMeasured } from '@/foundation/useMeasured';
import { RunLine } from '@/progress/streak/RunLine';
import { streakLines } from '@/progress/streak/streakLines';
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
        lines.map(line => (
          <RunLine key={line.label} line={line} step={cell + GAP} gap={GAP} width={width} />
        ))}
    </View>
  );
}

function monthOf({ start }: StreakWeek, before?: StreakWeek): string {
  return before?.start.getMonth() === start.getMonth() ? '' : monthShort(start);
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', gap: GAP },
});
