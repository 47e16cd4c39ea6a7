import { newId } from '@/foundation/store/newId';
import type {
  Catalog,
  GoalDefault,
  IntensityLevel,
  PreviousSet,
  SetRecord,
  WorkoutListItem,
} from '@/records/workoutRecords';
import type { LocalWorkout, LocalWorkoutExercise } from '@/records/workoutTypes';
import { withoutWarmups } from '@/training-data/lastTimes';
import { firstOpenSlot } from '@/training-data/workout/rounds';
import { workoutTotals } from '@/training-data/workout/workoutTotals';
import { computedTitle } from '@/training-data/workoutTitles';

/** The largest values that a set may hold. */
export const SET_LIMITS = {
  weight_kg: 1000,
  reps: 1000,
  duration_s: 36_000,
  distance_m: 500_000,
  level: 1000,
} as const;

/** An open working set that starts from the values of the one before. */
export function newSet(position: number, previous?: SetRecord | null): SetRecord {
  return {
    id: newId(),
    position,
    set_type: 'working',
    target_weight_kg: previous?.target_weight_kg ?? null,
    target_reps_min: previous?.target_reps_min ?? null,
    target_reps_max: previous?.target_reps_max ?? null,
    actual_weight_kg: previous?.actual_weight_kg ?? previous?.target_weight_kg ?? null,
    actual_reps:
      previous?.actual_reps ?? previous?.target_reps_max ?? previous?.target_reps_min ?? null,
    actual_duration_s: previous?.actual_duration_s ?? previous?.target_duration_s ?? null,
    actual_distance_m: previous?.actual_distance_m ?? previous?.target_distance_m ?? null,
    actual_level: previous?.actual_level ?? previous?.target_level ?? null,
    completed_at: null,
  };
}

/** What was done the last time, as the values of a set. */
export function actualValuesFromPrevious(previous: PreviousSet) {
  return {
    actual_weight_kg: previous.weight_kg ?? null,
    actual_reps: previous.reps ?? null,
    actual_duration_s: previous.duration_s ?? null,
    actual_distance_m: previous.distance_m ?? null,
    actual_level: previous.level ?? null,
  };
}

export function newExercise(
  exerciseId: string,
  position: number,
  level: IntensityLevel | null = null,
  previousSets: PreviousSet[] | null = null,
  goal: GoalDefault | null = null,
): LocalWorkoutExercise {
  const set = newSet(1);
  const [first] = withoutWarmups(previousSets);
  const start = level ? null : goal;
  return {
    id: newId(),
    exercise_id: exerciseId,
    position,
    intensity_level: level,
    note: null,
    ...(previousSets && first
      ? { sets: [{ ...set, ...actualValuesFromPrevious(first) }], local_previous: previousSets }
      : {
          sets: [{ ...set, actual_reps: start?.reps ?? null }],
          pendingHistorySetId: set.id,
          ...(start && { goal: start }),
        }),
  };
}

export function newWorkout(profileId: string, now = new Date()): LocalWorkout {
  return {
    id: newId(),
    profile_id: profileId,
    source_template_id: null,
    title: null,
    status: 'in_progress',
    scheduled_on: null,
    started_at: now.toISOString(),
    finished_at: null,
    note: null,
    coach_note: null,
    assigned_by_user_id: null,
    exercises: [],
    revision: 1,
    syncedRevision: 0,
  };
}

export function isWarmup(set: Pick<SetRecord, 'set_type'>): boolean {
  return set.set_type === 'warmup';
}

/** Whether a set holds what its kind of exercise needs to be ticked. */
export function canLog(set: SetRecord, kind: string | null | undefined): boolean {
  switch (kind) {
    case 'time':
      return Boolean(set.actual_duration_s);
    case 'distance_time':
      return Boolean(set.actual_duration_s) || Boolean(set.actual_distance_m);
    case 'weight_reps':
      return Boolean(set.actual_reps) && set.actual_weight_kg != null;
    default:
      return Boolean(set.actual_reps);
  }
}

export function workingSetCount(entry: { sets?: SetRecord[] }): number {
  return (entry.sets ?? []).filter(set => !isWarmup(set)).length;
}

/** `planned_sets` counts the warm-ups too; this is the number of working sets. */
export function plannedSets(entry: { sets?: SetRecord[]; planned_sets?: number | null }): number {
  const warmups = (entry.sets ?? []).filter(isWarmup).length;
  return Math.max((entry.planned_sets ?? 0) - warmups, workingSetCount(entry));
}

/** The planned working sets of a whole workout. */
export const plannedSetCount = (entries: readonly Parameters<typeof plannedSets>[0][]): number =>
  entries.reduce((sum, entry) => sum + plannedSets(entry), 0);

export const firstOpenSet = firstOpenSlot;

export function startedFromPlan(workout: LocalWorkout): boolean {
  return (
    workout.plan !== undefined ||
    (workout.status === 'in_progress' && Boolean(workout.scheduled_on))
  );
}

/** Differs for every revision, so that the cache of details takes each as a new copy. */
export function localUpdatedAt(workout: LocalWorkout): string {
  const moment = workout.finished_at ?? workout.started_at ?? workout.scheduled_on;
  const time = moment ? Date.parse(moment) : 0;
  return new Date((Number.isNaN(time) ? 0 : time) + workout.revision).toISOString();
}

/** The row of a local workout among the server's in the history. */
export function localSummary(workout: LocalWorkout, catalogById: Catalog): WorkoutListItem {
  const totals = workoutTotals(workout, catalogById);
  const counted =
    workout.status === 'done'
      ? workout.exercises.filter(entry => entry.sets.some(set => set.completed_at))
      : workout.exercises;
  return {
    id: workout.id,
    profile_id: workout.profile_id,
    source_template_id: workout.source_template_id ?? null,
    source_template_known: workout.source_template_id !== undefined,
    title: workout.title,
    computed_title: computedTitle(workout.status, counted, catalogById),
    status: workout.status,
    scheduled_on: workout.scheduled_on,
    started_at: workout.started_at,
    finished_at: workout.finished_at,
    assigned_by_user_id: workout.assigned_by_user_id,
    updated_at: localUpdatedAt(workout),
    version: workout.version ?? 0,
    exercise_count: counted.length,
    completed_sets: totals.sets,
    volume_kg: totals.volume,
    cardio_duration_s: totals.cardioSeconds,
    cardio_distance_m: totals.cardioMeters,
  };
}
