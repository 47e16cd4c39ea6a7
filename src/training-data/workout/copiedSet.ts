import { newId } from '@/foundation/store/newId';
import type { SetFields, SetRecord } from '@/records/workoutRecords';

type Value = number | null | undefined;

/** The next target is what was done in a finished workout, else what was planned. */
export const createTargetPicker =
  (isDone: boolean) =>
  (planned: Value, done: Value): Value =>
    isDone ? done : planned;

/**
 * A new open set that plans what this one has; `choose` gives each target. Phone and server copy with
 * this function, and the compiler asks here what becomes of a new field.
 */
export function copiedSet(
  set: SetRecord,
  position: number,
  choose: (planned: Value, done: Value) => Value,
): SetRecord {
  const next = (planned: Value, done: Value) => choose(planned, done) ?? null;
  const weight = next(set.target_weight_kg, set.actual_weight_kg);
  const least = next(set.target_reps_min, set.actual_reps);
  const most = next(set.target_reps_max, set.actual_reps);
  const duration = next(set.target_duration_s, set.actual_duration_s);
  const distance = next(set.target_distance_m, set.actual_distance_m);
  const level = next(set.target_level, set.actual_level);
  const fields: Required<SetFields> = {
    set_type: set.set_type ?? 'working',
    completed_at: null,
    target_weight_kg: weight,
    target_reps_min: least,
    target_reps_max: most,
    target_duration_s: duration,
    target_distance_m: distance,
    target_level: level,
    target_rpe: next(set.target_rpe, set.actual_rpe),
    actual_weight_kg: weight,
    actual_reps: most ?? least,
    actual_duration_s: duration,
    actual_distance_m: distance,
    actual_level: level,
    actual_rpe: null,
  };
  return { id: newId(), position, round: set.round ?? null, ...fields };
}
