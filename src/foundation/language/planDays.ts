import {
  DAY_MS,
  dateLong,
  dateShort,
  weekRange as daysOfWeek,
  dayKey,
  fromDayKey,
  startOfWeek,
  workoutMoment,
} from '@/foundation/language/days';
import type { WorkoutTimes } from '@/foundation/language/days';
import { NBSP, plural } from '@/foundation/language/russian';
import type { WorkoutStatus } from '@/records/workoutRecords';

export { dayKey, fromDayKey, plural };

/** What tells when a workout was or will be; all shapes of workouts have it. */
type DatedWorkout = WorkoutTimes & { status: WorkoutStatus };

/** Sunday first, as the platform counts. */
export const WEEKDAYS_SHORT = ['Вс', 'Пн', 'Вт', 'Ср', 'Чт', 'Пт', 'Сб'] as const;

export function isDayKey(value: unknown): value is string {
  return typeof value === 'string' && /^\d{4}-\d{2}-\d{2}$/.test(value);
}

/** Local midnight `n` calendar days later; a day of 23 or 25 hours counts as one. */
export function addDays(date: Date, n: number): Date {
  return new Date(date.getFullYear(), date.getMonth(), date.getDate() + n);
}

/** Counts local calendar weeks, Monday first: far cheaper than a date for each workout of a long diary. */
export function weekNumber(date: Date): number {
  return Math.floor((dayNumber(date) + 3) / 7);
}

/** Local calendar days since 1 January 1970, a Thursday. */
function dayNumber(date: Date): number {
  return Math.floor((date.getTime() - date.getTimezoneOffset() * 60_000) / DAY_MS);
}

export function mondayOf(week: number): Date {
  return new Date(1970, 0, week * 7 - 2);
}

export const weekStart = (date: Date): Date => startOfWeek(date);

export function weekdayOf(key: string): string {
  return WEEKDAYS_SHORT[fromDayKey(key).getDay()] ?? '';
}

export const dayMonth = (key: string): string => dateShort(key);

export function shortDay(key: string): string {
  return `${weekdayOf(key).toLowerCase()}, ${dayMonth(key)}`;
}

/** Day and month in full, never a year; a spoken text takes an ordinary space between them. */
export function dayAndMonth(date: Date, space = NBSP): string {
  return dateLong(date).split(NBSP, 2).join(space);
}

export function longDay(key: string): string {
  return `${weekdayOf(key).toLowerCase()}, ${dayAndMonth(fromDayKey(key))}`;
}

export function relativeDay(key: string, todayKey: string): string {
  if (key === todayKey) return 'Сегодня';
  if (key === dayKey(addDays(fromDayKey(todayKey), 1))) return 'Завтра';
  const day = shortDay(key);
  return day.charAt(0).toUpperCase() + day.slice(1);
}

/** May break after the dash between two months, unlike the range in tight rows. */
export function weekRange(monday: Date): string {
  return daysOfWeek(monday, true).replace(`–${NBSP}`, '– ');
}

export function workoutDay(workout: DatedWorkout): string | null {
  if (workout.status === 'planned') return workout.scheduled_on?.slice(0, 10) ?? null;
  return workout.status === 'done' ? dayKey(workoutMoment(workout)) : null;
}

export function isMissedPlan(workout: DatedWorkout, todayKey: string): boolean {
  if (workout.status !== 'planned' || workout.started_at || !workout.scheduled_on) return false;
  return workout.scheduled_on.slice(0, 10) < todayKey;
}

/** Equal moments keep their order; a moment that can't be read counts as the oldest. */
export function newestFirst<T extends WorkoutTimes>(
  workouts: readonly T[],
  since = -Infinity,
): T[] {
  return workouts
    .map(workout => ({ workout, at: workoutMoment(workout).getTime() || 0 }))
    .filter(({ at }) => at >= since)
    .sort((a, b) => b.at - a.at)
    .map(({ workout }) => workout);
}

export function finishedWorkouts<T extends DatedWorkout>(workouts: readonly T[]): T[] {
  return newestFirst(workouts.filter(workout => workout.status === 'done'));
}
