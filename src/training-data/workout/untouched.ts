import type { SetRecord, WorkoutDetail, WorkoutExerciseRecord } from '@/records/workoutRecords';
import type { LocalWorkout, LocalWorkoutExercise } from '@/records/workoutTypes';

type Workout = LocalWorkout | WorkoutDetail;
type Entry = LocalWorkoutExercise | WorkoutExerciseRecord;

const textOf = (...values: unknown[]) => JSON.stringify(values.map(value => value ?? null));

/** What people change in a set. */
const setText = (set: SetRecord) =>
  textOf(
    set.set_type,
    set.completed_at,
    set.actual_weight_kg,
    set.actual_reps,
    set.actual_duration_s,
    set.actual_distance_m,
    set.actual_level,
    set.target_weight_kg,
    set.target_reps_min,
    set.target_reps_max,
    set.target_duration_s,
    set.target_distance_m,
    set.target_level,
    set.target_rpe,
  );
const entryText = (entry: Entry) =>
  textOf(entry.intensity_level, entry.intensity_source, entry.note, entry.superset_rest_s);
const workoutText = (workout: Workout) => textOf(workout.title, workout.scheduled_on, workout.note);

/** A copy of the server, part by part. */
export function partsOf(
  workout: Workout,
  entries: readonly Entry[] = workout.exercises ?? [],
): Record<string, string> {
  const parts: Record<string, string> = { [workout.id]: workoutText(workout) };
  for (const entry of entries) {
    parts[entry.id] = entryText(entry);
    for (const set of entry.sets ?? []) parts[set.id] = setText(set);
  }
  return parts;
}

/** After an edit: what was changed counts as this phone's own, also when it is changed back. */
export function withoutTouched(
  workout: LocalWorkout,
  before: Readonly<Record<string, string>>,
  now: Readonly<Record<string, string>>,
): LocalWorkout {
  const { untouched = {} } = workout;
  const touched = Object.keys(before).filter(id => id in untouched && now[id] !== before[id]);
  if (touched.length === 0) return workout;
  const left = { ...untouched };
  for (const id of touched) delete left[id];
  return { ...workout, untouched: left };
}

/** Nobody here has changed it since the last copy of the server, so a newer copy tells what it is now. */
export const isUntouched = {
  workout: (workout: LocalWorkout) => workout.untouched?.[workout.id] === workoutText(workout),
  entry: ({ untouched }: LocalWorkout, entry: Entry) => untouched?.[entry.id] === entryText(entry),
  set: ({ untouched }: LocalWorkout, set: SetRecord) => untouched?.[set.id] === setText(set),
};
