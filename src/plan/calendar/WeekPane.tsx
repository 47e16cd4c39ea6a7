import { memo } from 'react';
import { StyleSheet, View } from 'react-native';

import { pageLines } from '@/foundation/figure/figureFills';
import { WEEKDAYS_SHORT } from '@/foundation/language/days';
import { typo } from '@/foundation/language/russian';
import { useTextScale } from '@/foundation/settings/useA11y';
import { face } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { Over } from '@/foundation/ui/Over';
import { Pressable } from '@/foundation/ui/Pressable';
import { Text } from '@/foundation/ui/Text';
import { trainingCardActions } from '@/foundation/ui/trainingCardActions';
import { tabular } from '@/foundation/ui/useWorkoutStyles';
import { useCrowded } from '@/foundation/useCrowded';
import { shortDate, weekGoalText, weekTitle } from '@/plan/calendar/calendarTexts';
import type { CalendarWeek } from '@/plan/calendar/calendarWeeks';
import { weekRows } from '@/plan/calendar/weekRows';
import type { WorkoutListItem } from '@/records/workoutRecords';
import { summaryTitle } from '@/training-data/workoutTitles';
import { GoalRing } from '@/workout-ui/progress/GoalRing';
import { iceText } from '@/workout-ui/progress/markShapes';

interface WeekPaneProps {
  week: CalendarWeek;
  today: string;
  programTag: (workout: WorkoutListItem) => string | null;
  onSelect: (key: string) => void;
  onWorkoutActions?: (workout: WorkoutListItem) => void;
}

/** The week of the selected day: its goal, and its workouts line by line. */
export const WeekPane = memo(function WeekPane({
  week,
  today,
  programTag,
  onSelect,
  onWorkoutActions,
}: WeekPaneProps) {
  const { colors } = useTheme();
  const { goal, sub } = weekGoalText(week);
  return (
    <View role="region" accessibilityLabel={`Неделя ${week.range}: ${goal}, ${sub}`}>
      <View style={styles.head}>
        <Over>{weekTitle(week, today)}</Over>
        <Text style={[styles.range, { color: colors.muted }]}>{week.range}</Text>
      </View>
      <View style={styles.goal}>
        <GoalRing week={week.streak} goal={week.goal} size={40} strokeWidth={3} />
        <View style={styles.goalTexts}>
          <Text
            style={[
              styles.goalText,
              tabular,
              { color: week.state === 'met' ? colors.done : colors.text },
            ]}
          >
            {goal}
          </Text>
          <Text
            style={[
              styles.sub,
              { color: week.state === 'frozen' ? iceText(colors) : colors.muted },
            ]}
          >
            {sub}
          </Text>
        </View>
      </View>
      {weekRows(week, programTag).map(row => (
        <WorkoutLine
          key={row.workout.id}
          row={row}
          onSelect={onSelect}
          onActions={onWorkoutActions}
        />
      ))}
    </View>
  );
});

interface WorkoutLineProps {
  row: ReturnType<typeof weekRows>[number];
  onSelect: (key: string) => void;
  onActions?: (workout: WorkoutListItem) => void;
}

function WorkoutLine({ row, onSelect, onActions }: WorkoutLineProps) {
  const { day, workout, kind, tag, first } = row;
  const { colors, themeName } = useTheme();
  const scale = useTextScale();
  const crowded = useCrowded();
  const title = summaryTitle(workout);
  const tagColor = { done: colors.done, missed: colors.faint, plan: colors.muted }[kind];
  return (
    <Pressable
      accessibilityLabel={`${shortDate(day.date)}: ${title}, ${tag}`}
      pressedLook="card"
      onPress={() => onSelect(day.key)}
      {...trainingCardActions(onActions && (() => onActions(workout)))}
      style={[styles.line, { borderBottomColor: pageLines(colors, themeName).divider }]}
    >
      <View style={[styles.day, { width: 40 * scale }]}>
        {first && (
          <>
            <Text style={[styles.weekday, { color: day.today ? colors.text : colors.faint }]}>
              {WEEKDAYS_SHORT[day.date.getDay()]?.toLowerCase()}
            </Text>
            <Text
              style={[styles.number, tabular, { color: day.today ? colors.text : colors.muted }]}
            >
              {day.date.getDate()}
            </Text>
          </>
        )}
      </View>
      <View style={crowded ? styles.stacked : styles.words}>
        <Text
          numberOfLines={2}
          style={[
            styles.title,
            !crowded && styles.grow,
            { color: kind === 'missed' ? colors.muted : colors.text },
          ]}
        >
          {typo(title)}
        </Text>
        <Text style={[styles.tag, { color: tagColor }]}>{tag}</Text>
      </View>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  head: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'baseline',
    justifyContent: 'space-between',
    columnGap: 12,
  },
  range: face('regular', 13),
  goal: { paddingVertical: 10, flexDirection: 'row', alignItems: 'center', gap: 12 },
  goalTexts: { flex: 1 },
  goalText: face('heavy', 16),
  sub: face('regular', 13),
  line: {
    minHeight: 48,
    paddingVertical: 6,
    borderBottomWidth: 1,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
  },
  day: { flexDirection: 'row', alignItems: 'baseline', gap: 4 },
  weekday: face('bold', 12),
  number: face('bold', 13),
  words: { flex: 1, flexDirection: 'row', alignItems: 'center', gap: 8 },
  stacked: { flex: 1, gap: 2 },
  title: face('bold', 14),
  grow: { flex: 1 },
  tag: face('heavy', 12),
});
