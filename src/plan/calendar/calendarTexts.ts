import {
  dayAndMonth,
  daysBetween,
  daysSinceMonday,
  fromDayKey,
  WEEKDAYS,
  weekStart,
} from '@/foundation/language/days';
import {
  daysWord,
  exercisesWord,
  NBSP,
  plural,
  setsWord,
  withUnit,
} from '@/foundation/language/russian';
import type { CalendarWeek } from '@/plan/calendar/calendarWeeks';
import type { WorkoutListItem } from '@/records/workoutRecords';
import { workoutSeconds } from '@/training-data/weekStreak';

/** "пн, 5 янв" */
export { dayAndDate as shortDate } from '@/training-data/weekGlance';

/** "Понедельник, 5 января" */
export function longDate(date: Date): string {
  return `${WEEKDAYS[daysSinceMonday(date)]}, ${dayAndMonth(date)}`;
}

/** "завтра", "через 2 дня", "21 день назад" */
export function relativeTo(key: string, todayKey: string): string {
  const days = daysBetween(fromDayKey(todayKey), fromDayKey(key));
  if (days === 0) return 'сегодня';
  if (Math.abs(days) === 1) return days > 0 ? 'завтра' : 'вчера';
  const count = daysWord(Math.abs(days));
  return days > 0 ? `через ${count}` : `${count} назад`;
}

export function weekTitle({ current, state, start }: CalendarWeek, todayKey: string): string {
  if (current) return 'ЭТА НЕДЕЛЯ';
  if (state !== 'future') return 'ПРОШЕДШАЯ НЕДЕЛЯ';
  const isNext = daysBetween(weekStart(fromDayKey(todayKey)), start) === 7;
  return isNext ? 'СЛЕДУЮЩАЯ НЕДЕЛЯ' : 'НЕДЕЛЯ';
}

export const planned = (n: number): string =>
  plural(n, 'запланирована', 'запланированы', 'запланировано');

/** How the present week stands against its goal. */
export function goalLine(done: number, goal: number, ahead: number): string {
  if (done >= goal) return 'цель недели выполнена';
  if (ahead === 0) return `цель недели · осталось ${goal - done}`;
  return `цель недели · ещё ${ahead} ${planned(ahead)}`;
}

/** What a week says of its goal, and the smaller line under it. */
export function weekGoalText({ state, done, goal, ahead }: CalendarWeek): {
  goal: string;
  sub: string;
} {
  const outOf = (n: number) => `${n}${NBSP}из${NBSP}${goal}`;
  switch (state) {
    case 'future':
      return {
        goal: ahead > 0 ? `${outOf(ahead)} ${planned(ahead)}` : 'Ничего не запланировано',
        sub: `цель: ${goal} в\u00A0неделю`,
      };
    case 'frozen':
      return { goal: outOf(done), sub: 'неделя заморожена, серия сохранена' };
    case 'missed':
      return { goal: outOf(done), sub: 'цель недели не выполнена' };
    case 'met':
    case 'now':
      return { goal: outOf(done), sub: goalLine(done, goal, ahead) };
  }
}

/** The small line of a workout's card. */
export function workoutMeta(workout: WorkoutListItem): string {
  if (workout.status !== 'done') {
    const { exercise_count } = workout;
    return exercise_count > 0 ? exercisesWord(exercise_count) : 'без упражнений';
  }
  const seconds = workoutSeconds(workout);
  const time =
    seconds !== null &&
    (seconds < 60 ? withUnit(Math.round(seconds), 'с') : withUnit(Math.round(seconds / 60), 'мин'));
  const sets = workout.completed_sets;
  return [time, sets > 0 && withUnit(sets, setsWord(sets))].filter(Boolean).join(' · ');
}
