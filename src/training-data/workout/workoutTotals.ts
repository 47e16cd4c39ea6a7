import { isCardio } from '@/foundation/language/exerciseWords';
import type { CatalogExercise, SetRecord } from '@/records/workoutRecords';
import type { WorkoutTotals } from '@/records/workoutTypes';

/** Totals of the completed sets. Warm-ups count everywhere but in `sets`. */
export function workoutTotals(
  workout: { exercises?: { exercise_id: string; sets?: SetRecord[] }[] },
  catalogById: ReadonlyMap<string, Pick<CatalogExercise, 'kind'>>,
): WorkoutTotals {
  const totals = { volume: 0, sets: 0, logged: 0, cardioSeconds: 0, cardioMeters: 0 };
  for (const entry of workout.exercises ?? []) {
    const kind = catalogById.get(entry.exercise_id)?.kind;
    for (const set of entry.sets ?? []) {
      if (!set.completed_at) continue;
      totals.logged += 1;
      if (set.set_type !== 'warmup') totals.sets += 1;
      if (kind === 'weight_reps') {
        totals.volume += (set.actual_weight_kg ?? 0) * (set.actual_reps ?? 0);
      } else if (kind && isCardio(kind)) {
        totals.cardioSeconds += set.actual_duration_s ?? 0;
        totals.cardioMeters += set.actual_distance_m ?? 0;
      }
    }
  }
  return totals;
}
