import { sameContent } from '@/foundation/store/sameContent';
import type { SetRecord, WorkoutDetail, WorkoutExerciseRecord } from '@/records/workoutRecords';
import type { LocalWorkout, LocalWorkoutExercise } from '@/records/workoutTypes';
import { withoutWarmups } from '@/training-data/lastTimes';
import { noteAfter } from '@/training-data/workout/coachNote';
import { valuesOf } from '@/training-data/workout/localWorkout';
import { isUntouched, partsOf, seenIn } from '@/training-data/workout/merging/lastSeen';
import { isEndedHere, mergedTimes, theirEnd } from '@/training-data/workout/merging/mergedTimes';
import { serverInfo, templateOf } from '@/training-data/workout/serverWorkout';
import {
  ENTRY_FIELDS,
  fieldsOf,
  SET_FIELDS,
  WORKOUT_FIELDS,
} from '@/training-data/workout/workoutFields';

/**
 * The running workout after the answer to its upload: it takes what the server knows better, and
 * edits made meanwhile stay.
 */
export function mergeServer(running: LocalWorkout, answer: WorkoutDetail): LocalWorkout {
  const { takenBack: _settled, begunAnew, ...rest } = running;
  const template = templateOf(answer);
  const { facts, untouched } = seenIn(answer);
  const entries = new Map((answer.exercises ?? []).map(entry => [entry.id, entry]));
  return {
    ...rest,
    // The answer may belong to the upload from before the workout was cancelled and begun again.
    ...(begunAnew && answer.started_at !== running.started_at && { begunAnew }),
    ...noteAfter(running, answer.coach_note),
    ...(template !== undefined && { source_template_id: template }),
    assigned_by_user_id: answer.assigned_by_user_id ?? running.assigned_by_user_id,
    version: answer.version ?? null,
    observedFacts: facts,
    untouched,
    started_at: mergedTimes(running, answer).started_at,
    theirEnd: theirEnd(running, answer),
    exercises: running.exercises.map(entry => {
      const known = entries.get(entry.id);
      return known ? entryWithAnswer(entry, known) : entry;
    }),
  };
}

/**
 * Brings the prescription, and the last time's values to an untouched first set. An entry that learns
 * nothing new stays the same object, so its card is not drawn again.
 */
function entryWithAnswer(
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

/** The copy, whose next upload starts from this version of the server. */
export function basedOn(server: WorkoutDetail, copy: LocalWorkout): LocalWorkout {
  const { facts, untouched } = seenIn(server);
  const next = withoutTold(copy, server);
  return {
    ...next,
    version: server.version,
    observedFacts: facts,
    // A plan to go back to stays as it is.
    untouched: next.revertToPlan ? undefined : untouched,
  };
}

/**
 * The copy when the server had taken `sent` from this phone, but the answer was lost and others have
 * changed the workout since.
 */
export function withLostAnswer(copy: LocalWorkout, sent: WorkoutDetail): LocalWorkout {
  const known = withSentTicks(copy, sent);
  // Without a version from the server, `untouched` was only a guess.
  const untouched = known.version ? known.untouched : {};
  return {
    ...withoutTold(known, sent),
    untouched: { ...untouched, ...sameParts(known, sent) },
  };
}

/** Drops what was still to be told to the server and has arrived there. */
function withoutTold(copy: LocalWorkout, server: WorkoutDetail): LocalWorkout {
  const { timesFrom, revertToPlan, begunAnew, ...workout } = copy;
  const hasTimes = server.started_at === copy.started_at && server.finished_at === copy.finished_at;
  return {
    ...workout,
    ...(timesFrom && !hasTimes && { timesFrom }),
    ...(isEndedHere(copy) && { endedHere: server.status !== 'done' }),
    ...(begunAnew && server.started_at !== copy.started_at && { begunAnew }),
    ...(revertToPlan && server.status !== 'planned' && { revertToPlan }),
    ...noteAfter(copy, server.coach_note),
  };
}

/**
 * Parts that the server has taken exactly as they stand here count as unchanged on this phone: where
 * a later copy differs, somebody else has changed them since.
 */
function sameParts(copy: LocalWorkout, sent: WorkoutDetail): Record<string, string> {
  const there = partsOf(sent);
  const here = Object.entries(partsOf(copy));
  return Object.fromEntries(here.filter(([id, text]) => there[id] === text));
}

/**
 * `copy` may be older than the upload, because a coach's comment that waited brings an old copy back.
 * In sets changed in `copy`, the ticks of the upload are noted as this phone's own, so that they
 * don't count as news from somebody else.
 */
function withSentTicks(copy: LocalWorkout, sent: WorkoutDetail): LocalWorkout {
  const sets = new Map(copy.exercises.flatMap(entry => entry.sets.map(set => [set.id, set])));
  const takenBack = { ...copy.takenBack };
  for (const { id, completed_at } of (sent.exercises ?? []).flatMap(entry => entry.sets ?? [])) {
    const set = sets.get(id);
    const times = takenBack[id] ?? [];
    const isChanged = set?.completed_at ? !isUntouched.set(copy, set) : times.length > 0;
    if (!completed_at || !isChanged || set?.completed_at === completed_at) continue;
    if (!times.includes(completed_at)) takenBack[id] = [...times, completed_at];
  }
  return { ...copy, takenBack };
}

const wholeText = (workout: LocalWorkout | WorkoutDetail) =>
  JSON.stringify([
    fieldsOf(workout, WORKOUT_FIELDS),
    (workout.exercises ?? []).map(entry => [
      entry.id,
      fieldsOf(entry, ENTRY_FIELDS),
      (entry.sets ?? []).map(set => [set.id, fieldsOf(set, SET_FIELDS)]),
    ]),
  ]);

/** True when the server has every value of this phone's copy. */
export const hasAll = (server: WorkoutDetail, copy: LocalWorkout): boolean =>
  wholeText(server) === wholeText(copy);
