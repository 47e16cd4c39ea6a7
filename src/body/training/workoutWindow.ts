import { addDays, parseDay, type WorkoutTimes } from '@/foundation/language/days';
import { sortedNewestFirst } from '@/foundation/language/planDays';
import type { Measurement } from '@/records/accountRecords';
import { workoutDate } from '@/training-data/weekStreak';

/** More workouts than this are not fetched for one card. */
export const CHART_MAX_REQUESTS = 60;

/** What is trained on the day of a measurement counts before it. */
export function measuredDayEnd({ measured_on }: Pick<Measurement, 'measured_on'>): number {
  return addDays(parseDay(measured_on), 1).getTime();
}

/** From `start` up to, but not including, `end`; newest first. */
export function workoutsIn<T extends WorkoutTimes>(
  workouts: readonly T[],
  start: number,
  end: number,
): T[] {
  return sortedNewestFirst(workouts, start).filter(workout => workoutDate(workout).getTime() < end);
}
