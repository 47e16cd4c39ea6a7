import { shiftDay } from '@/coach/athlete/athleteDays';
import { workoutTitle } from '@/coach/athlete/workoutTitle';
import { workoutDay } from '@/foundation/language/planDays';
import { plural } from '@/foundation/language/russian';
import type { WorkoutListItem } from '@/records/workoutRecords';

export const assignDays = (first: string, count = 14): string[] =>
  Array.from({ length: count }, (_, index) => shiftDay(first, index));

export function assignLabel(count: number, verb = 'Назначить'): string {
  if (count === 0) return 'Выберите дни';
  return `${verb} на ${count} ${plural(count, 'день', 'дня', 'дней')}`;
}

/** What is planned for a day or was done on it. */
export function busyTitles(workouts: readonly WorkoutListItem[], day: string): string[] {
  return workouts.filter(workout => workoutDay(workout) === day).map(workoutTitle);
}
