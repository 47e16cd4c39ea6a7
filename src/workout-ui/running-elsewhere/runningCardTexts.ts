import { dayUnlessToday, timeOfDay } from '@/foundation/language/dayAndTime';
import type { SetRecord, WorkoutDetail, WorkoutListItem } from '@/records/workoutRecords';
import { plannedSetCount } from '@/training-data/workout/localWorkout';

/** "Подходы · 3 из 8 · обновлено в 09:05" */
export function progressLine(item: WorkoutListItem, detail: WorkoutDetail | undefined): string {
  const planned = plannedSetCount(detail?.exercises ?? []);
  const done = `Подходы · ${item.completed_sets}${planned ? ` из ${planned}` : ''}`;
  return `${done} · обновлено в ${timeOfDay(item.updated_at)}${dayUnlessToday(item.updated_at)}`;
}

/** The numbers as they are stored, whatever units the phone shows elsewhere. */
export function setLine(set: SetRecord, index: number): string {
  const values = [
    [set.actual_weight_kg, 'кг'],
    [set.actual_reps, 'повт.'],
    [set.actual_duration_s, 'с'],
    [set.actual_distance_m, 'м'],
  ] as const;
  const state = set.completed_at ? 'Выполнен' : 'В плане';
  const present = values.flatMap(([value, unit]) => (value == null ? [] : `${value} ${unit}`));
  return [`${index + 1}. ${state}`, ...present].join(' · ');
}
