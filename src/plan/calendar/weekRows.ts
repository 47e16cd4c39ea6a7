import { typo } from '@/foundation/language/russian';
import type { CalendarDay } from '@/plan/calendar/calendarDays';
import type { CalendarWeek } from '@/plan/calendar/calendarWeeks';
import type { WorkoutListItem } from '@/records/workoutRecords';

interface WeekRow {
  day: CalendarDay;
  workout: WorkoutListItem;
  kind: 'done' | 'missed' | 'plan';
  tag: string;
  /** True for the first workout of a day, whose row names the day. */
  first: boolean;
}

/** The week's workouts in the order of its days. */
export function weekRows(
  week: CalendarWeek,
  programTag: (workout: WorkoutListItem) => string | null,
): WeekRow[] {
  const planTag = (workout: WorkoutListItem) => {
    if (workout.assigned_by_user_id) return typo('от тренера');
    return programTag(workout) === null ? typo('по плану') : typo('по программе');
  };
  return week.days.flatMap(day =>
    [
      ...day.done.map(workout => ({ workout, kind: 'done' as const, tag: 'сделано' })),
      ...day.missed.map(workout => ({
        workout,
        kind: 'missed' as const,
        tag: typo('не сделана'),
      })),
      ...day.plans.map(workout => ({ workout, kind: 'plan' as const, tag: planTag(workout) })),
    ].map((row, index) => ({ ...row, day, first: index === 0 })),
  );
}
