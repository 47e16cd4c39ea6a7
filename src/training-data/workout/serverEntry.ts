import { sameContent } from '@/foundation/store/sameContent';
import type { SetRecord, WorkoutDetail, WorkoutExerciseRecord } from '@/records/workoutRecords';
import type {
  LocalWorkout,
  LocalWorkoutExercise,
  ServerExerciseInfo,
} from '@/records/workoutTypes';
import { withoutWarmups } from '@/training-data/lastTimes';
import { isEndedHere } from '@/training-data/workout/firstEnd';
import { valuesOf } from '@/training-data/workout/localWorkout';
import { isUntouched, untouchedFields } from '@/training-data/workout/untouched';
import { ENTRY_FIELDS, fieldsOf, TARGETS } from '@/training-data/workout/workoutFields';

/** The server's prescription and history for an entry. */
export function serverInfo(entry: WorkoutExerciseRecord): ServerExerciseInfo {
  return {
    reference_one_rm_kg: entry.reference_one_rm_kg ?? null,
    record_one_rm_kg: entry.record_one_rm_kg ?? null,
    target_percent_min: entry.target_percent_min ?? null,
    target_percent_max: entry.target_percent_max ?? null,
    target_sets_min: entry.target_sets_min ?? null,
    target_sets_max: entry.target_sets_max ?? null,
    target_reps_min: entry.target_reps_min ?? null,
    target_reps_max: entry.target_reps_max ?? null,
    rest_min_s: entry.rest_min_s ?? null,
    rest_max_s: entry.rest_max_s ?? null,
    previous_sets: entry.previous_sets ?? [],
    intensity_level: entry.intensity_level ?? null,
  };
}

/** Without `seenSets` the server has never seen the entry. */
export function entryFromServer(
  entry: WorkoutExerciseRecord,
  seenSets: string[] | undefined,
): LocalWorkoutExercise {
  const local: LocalWorkoutExercise = {
    ...fieldsOf(entry, ENTRY_FIELDS),
    id: entry.id,
    position: entry.position,
    sets: (entry.sets ?? []).map(withoutComputed),
  };
  return seenSets ? { ...local, server: serverInfo(entry), server_set_ids: seenSets } : local;
}

function withoutComputed(set: SetRecord): SetRecord {
  const {
    logged_by_user_id: _loggedBy,
    estimated_one_rm_kg: _estimate,
    percent_of_one_rm: _percent,
    target_progress: _progress,
    is_best: _best,
    is_record: _record,
    trend: _trend,
    ...own
  } = set;
  return own;
}

/**
 * The answer to an upload brings the prescription, and the last time's values to an untouched first
 * set. An entry that learns nothing new stays the same object, so its card is not drawn again.
 */
export function mergeEntry(
  entry: LocalWorkoutExercise,
  answer: WorkoutExerciseRecord,
): LocalWorkoutExercise {
  const { pendingHistorySetId: pending, goal, ...rest } = entry;
  const server = serverInfo(answer);
  const server_set_ids = (answer.sets ?? []).map(set => set.id);
  const [first] = withoutWarmups(server.previous_sets);
  const settled = !pending && !(first && goal);
  if (
    settled &&
    sameContent(entry.server, server) &&
    sameContent(entry.server_set_ids, server_set_ids)
  ) {
    return entry;
  }
  const merged: LocalWorkoutExercise = { ...rest, server, server_set_ids };
  if (!first) return goal ? { ...merged, goal } : merged;
  if (!pending) return merged;
  return {
    ...merged,
    sets: entry.sets.map(set =>
      set.id === pending && isEmptySet(set, goal?.reps) ? { ...set, ...valuesOf(first) } : set,
    ),
  };
}

function isEmptySet(set: SetRecord, goalReps: number | undefined): boolean {
  return (
    !set.completed_at &&
    set.actual_weight_kg == null &&
    set.actual_duration_s == null &&
    set.actual_distance_m == null &&
    set.actual_level == null &&
    (set.actual_reps == null || set.actual_reps === goalReps)
  );
}

/** The phone's entry on top of the server's current one. */
export function rebaseEntry(
  workout: LocalWorkout,
  entry: LocalWorkoutExercise,
  theirs: LocalWorkoutExercise,
): LocalWorkoutExercise {
  const known = new Set(entry.server_set_ids);
  const touched = workout.takenBack ?? {};
  const ourIds = new Set(entry.sets.map(set => set.id));
  const theirSets = new Map(theirs.sets.map(set => [set.id, set]));
  const kept = entry.sets.flatMap(set => {
    const theirSet = theirSets.get(set.id);
    if (theirSet) return [rebaseSet(workout, set, theirSet)];
    const wasThere = known.has(set.id) || isUntouched.set(workout, set);
    const removedThere = wasThere && !touched[set.id];
    return removedThere && !set.completed_at ? [] : [set];
  });
  const added = theirs.sets.filter(set => {
    if (ourIds.has(set.id)) return false;
    return set.completed_at ? isNews(workout, set) : !known.has(set.id) && !touched[set.id];
  });
  return {
    ...entry,
    ...fieldsOf(theirs, untouchedFields(workout, entry)),
    sets: [...kept, ...added],
    server: theirs.server,
    server_set_ids: theirs.server_set_ids,
  };
}

function rebaseSet(workout: LocalWorkout, ours: SetRecord, theirs: SetRecord): SetRecord {
  const isEdit = workout.status === 'done' && !isEndedHere(workout);
  if (isEdit && ours.completed_at && theirs.completed_at) {
    const set = isUntouched.set(workout, ours) ? theirs : { ...ours, ...fieldsOf(theirs, TARGETS) };
    // The ticks have moved along with the times.
    const { completed_at } = workout.timesFrom === 'editor' ? ours : theirs;
    return { ...set, completed_at };
  }
  const earlier = !ours.completed_at || ours.completed_at < (theirs.completed_at ?? '');
  if (earlier && isNews(workout, theirs)) return theirs;
  const isSameTick = (ours.completed_at ?? null) === (theirs.completed_at ?? null);
  if (isSameTick && isUntouched.set(workout, ours)) return theirs;
  // In a plan the targets are what the user edits; in a workout they are the server's prescription.
  if (workout.status === 'planned') return ours;
  return { ...ours, ...fieldsOf(theirs, TARGETS) };
}

/** True when this phone has removed the entry and nobody has done anything new in it since. */
export function isRemovedHere(workout: LocalWorkout, theirs: LocalWorkoutExercise): boolean {
  const removed = workout.takenBack ?? {};
  return (
    removed[theirs.id] !== undefined &&
    theirs.sets.every(set => removed[set.id] !== undefined && !isNews(workout, set))
  );
}

/** Somebody else has done a set, and this phone hasn't seen it. */
export const hasNews = (workout: LocalWorkout, theirs: WorkoutDetail): boolean =>
  (theirs.exercises ?? []).some(({ sets }) => (sets ?? []).some(set => isNews(workout, set)));

/** A completion that this phone has neither seen nor made itself. */
function isNews(workout: LocalWorkout, { id, completed_at }: SetRecord): boolean {
  if (!completed_at || completed_at === workout.observedFacts?.[id]) return false;
  return !workout.takenBack?.[id]?.includes(completed_at);
}
