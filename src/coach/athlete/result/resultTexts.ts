import { workoutDayKey } from '@/foundation/language/days';
import type { WorkoutDetail } from '@/records/workoutRecords';

/** The local day that the workout belongs to; null for a plan without a date. */
export function resultDay(workout: WorkoutDetail): string | null {
  if (workout.status === 'done') return workoutDayKey(workout);
  return workout.scheduled_on?.slice(0, 10) ?? null;
}

/** How far a workout is that isn't done. */
export function stateLine(workout: WorkoutDetail, today: string): string {
  if (workout.status !== 'planned') return 'Не завершена';
  const day = resultDay(workout);
  return day && day < today ? 'Не сделана — была в плане' : 'Запланирована';
}
