import { memo } from 'react';
import { StyleSheet, View } from 'react-native';

import { pageLines } from '@/foundation/figure/figureFills';
import { weekdayOf } from '@/foundation/language/days';
import { typo, nowrapCounts } from '@/foundation/language/russian';
import { useTextScale } from '@/foundation/settings/useA11y';
import { face, inRow } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { Over } from '@/foundation/ui/Over';
import { Pressable } from '@/foundation/ui/Pressable';
import { Text } from '@/foundation/ui/Text';
import { trainingCardActions } from '@/foundation/ui/trainingCardActions';
import { tabular } from '@/foundation/ui/useWorkoutStyles';
import { useIsCrowded } from '@/foundation/useIsCrowded';
import type { CalendarDay } from '@/plan/calendar/calendarDays';
import { shortDate, weekGoalText, weekTitle } from '@/plan/calendar/calendarTexts';
import type { CalendarWeek } from '@/plan/calendar/calendarWeeks';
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
export const WeekPane = memo(function WeekPane(props: WeekPaneProps) {
  const { week, today, programTag, onSelect, onWorkoutActions } = props;
  const { colors, ink } = useTheme();
  const { goal, sub } = weekGoalText(week);
  return (
    <View role="region" accessibilityLabel={`Неделя ${week.range}: ${goal}, ${sub}`}>
      <View style={styles.head}>
        <Over>{weekTitle(week, today)}</Over>
        <Text style={[styles.range, ink.muted]}>{week.range}</Text>
      </View>
      <View style={styles.goal}>
        <GoalRing week={week.streak} goal={week.goal} size={40} strokeWidth={3} />
        <View style={styles.goalTexts}>
          <Text style={[styles.goalText, tabular, week.state === 'met' ? ink.done : ink.text]}>
            {goal}
          </Text>
          <Text
            style={[
              styles.sub,
              { color: week.state === 'frozen' ? iceText(colors) : colors.muted },
            ]}
          >
            {nowrapCounts(sub)}
          </Text>
        </View>
      </View>
      {week.days.flatMap(day =>
        dayRows(day, programTag).map((row, index) => (
          <WorkoutLine
            key={row.workout.id}
            {...row}
            day={day}
            first={index === 0}
            onPress={() => onSelect(day.key)}
            onActions={onWorkoutActions}
          />
        )),
      )}
    </View>
  );
});

type PlanTag = (workout: WorkoutListItem) => string | null;

/** The day's workouts, each with its state in a word or two. */
function dayRows({ done, missed, plans }: CalendarDay, programTag: PlanTag) {
  const from = (workout: WorkoutListItem) => {
    if (workout.assigned_by_user_id) return 'от тренера';
    return programTag(workout) === null ? 'по плану' : 'по программе';
  };
  return [
    ...done.map(workout => ({ workout, kind: 'done' as const, tag: 'сделано' })),
    ...missed.map(workout => ({ workout, kind: 'missed' as const, tag: 'не сделана' })),
    ...plans.map(workout => ({ workout, kind: 'plan' as const, tag: from(workout) })),
  ];
}

type WorkoutLineProps = ReturnType<typeof dayRows>[number] & {
  day: CalendarDay;
  /** The first workout of a day names the day. */
  first: boolean;
  onPress: () => void;
  onActions?: (workout: WorkoutListItem) => void;
};

function WorkoutLine({ day, workout, kind, tag, first, onPress, onActions }: WorkoutLineProps) {
  const { colors, ink, themeName } = useTheme();
  const scale = useTextScale();
  const crowded = useIsCrowded();
  const title = summaryTitle(workout);
  const tagColor = { done: colors.done, missed: colors.faint, plan: colors.muted }[kind];
  return (
    <Pressable
      accessibilityLabel={`${shortDate(day.date)}: ${title}, ${tag}`}
      pressedLook="card"
      onPress={onPress}
      {...trainingCardActions(onActions && (() => onActions(workout)))}
      style={[styles.line, { borderBottomColor: pageLines(colors, themeName).divider }]}
    >
      <View style={[styles.day, { width: 40 * scale }]}>
        {first && (
          <>
            <Text style={[styles.weekday, day.today ? ink.text : ink.faint]}>
              {weekdayOf(day.date).toLowerCase()}
            </Text>
            <Text style={[styles.number, tabular, day.today ? ink.text : ink.muted]}>
              {day.date.getDate()}
            </Text>
          </>
        )}
      </View>
      <View style={crowded ? styles.stacked : styles.words}>
        <Text
          numberOfLines={2}
          style={[styles.title, !crowded && styles.grow, kind === 'missed' ? ink.muted : ink.text]}
        >
          {typo(title)}
        </Text>
        <Text style={[styles.tag, { color: tagColor }]}>{typo(tag)}</Text>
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
  goal: { ...inRow, paddingVertical: 10, gap: 12 },
  goalTexts: { flex: 1 },
  goalText: face('heavy', 16),
  sub: face('regular', 13),
  line: { ...inRow, minHeight: 48, paddingVertical: 6, borderBottomWidth: 1, gap: 8 },
  day: { flexDirection: 'row', alignItems: 'baseline', gap: 4 },
  weekday: face('bold', 12),
  number: face('bold', 13),
  words: { ...inRow, flex: 1, gap: 8 },
  stacked: { flex: 1, gap: 2 },
  title: face('bold', 14),
  grow: { flex: 1 },
  tag: face('heavy', 12),
});
