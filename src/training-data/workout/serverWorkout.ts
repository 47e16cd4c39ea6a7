import type { Catalog, SeenByServer, WorkoutDetail } from '@/records/workoutRecords';
import type {
  KnownMaxima,
  LocalWorkout,
  LocalWorkoutExercise,
  WorkoutPayload,
} from '@/records/workoutTypes';
import { noteAfter, noteBelow } from '@/training-data/workout/coachNote';
import { exerciseView } from '@/training-data/workout/exerciseView';
import { firstEnd, isResumed, theirEnd } from '@/training-data/workout/firstEnd';
import { barsOf } from '@/training-data/workout/knownMaxima';
import { localSummary } from '@/training-data/workout/localWorkout';
import { serverOnlyGroups } from '@/training-data/workout/regroup';
import { payloadRounds } from '@/training-data/workout/rounds';
import {
  entryFromServer,
  isRemovedHere,
  mergeEntry,
  rebaseEntry,
} from '@/training-data/workout/serverEntry';
import { normalizeSupersets } from '@/training-data/workout/supersets';
import { isUntouched, partsOf } from '@/training-data/workout/untouched';
import {
  EDITED_IN_WORKOUT,
  ENTRY_FIELDS,
  fieldsOf,
  WORKOUT_FIELDS,
} from '@/training-data/workout/workoutFields';

/** Converts a server record, or one made by `localResponse`, into the phone's own. */
export function fromServer(detail: WorkoutDetail): LocalWorkout {
  const seen = detail.seen_by_server ?? seenIn(detail);
  const template = templateOf(detail);
  return {
    id: detail.id,
    profile_id: detail.profile_id,
    ...(template !== undefined && { source_template_id: template }),
    ...fieldsOf(detail, WORKOUT_FIELDS),
    coachNoteSeen: seen.coachNote,
    assigned_by_user_id: detail.assigned_by_user_id ?? null,
    // Rows made on the phone write 0 for a workout that the server has never seen.
    ...(detail.version && { version: detail.version }),
    exercises: (detail.exercises ?? []).map(entry => entryFromServer(entry, seen.sets[entry.id])),
    revision: 1,
    syncedRevision: 1,
    observedFacts: seen.facts,
    ...(seen.takenBack && { takenBack: seen.takenBack }),
    ...(seen.untouched && { untouched: seen.untouched }),
  };
}

function seenIn(detail: WorkoutDetail): SeenByServer {
  const seen: SeenByServer = { facts: {}, sets: {}, untouched: partsOf(detail) };
  for (const entry of detail.exercises ?? []) {
    const sets = entry.sets ?? [];
    seen.sets[entry.id] = sets.map(set => set.id);
    for (const set of sets) if (set.completed_at) seen.facts[set.id] = set.completed_at;
  }
  return seen;
}

/** Undefined: the record doesn't say whether the workout came from a template. */
function templateOf(detail: WorkoutDetail): string | null | undefined {
  return detail.source_template_id ?? (detail.source_template_known ? null : undefined);
}

/** The body of the workout's upload. */
export function toPayload(workout: LocalWorkout): WorkoutPayload {
  const unlogged = workout.revertToPlan ? [] : unloggedSets(workout);
  const rounds = payloadRounds(workout);
  return {
    ...(unlogged.length > 0 && { unlog_ids: unlogged }),
    profile_id: workout.profile_id,
    ...(workout.source_template_id !== undefined && {
      source_template_id: workout.source_template_id,
    }),
    ...(workout.version != null && { base_version: workout.version }),
    ...(workout.version != null &&
      (workout.revertToPlan || workout.begunAnew) && { revert_to_plan: true }),
    ...fieldsOf(workout, WORKOUT_FIELDS),
    exercises: workout.exercises.map((entry, index) => ({
      ...fieldsOf(entry, ENTRY_FIELDS),
      // These stay out of the upload when they are absent.
      intensity_source: entry.intensity_source,
      planned_sets: entry.planned_sets ?? undefined,
      superset_rest_s: entry.superset_rest_s,
      id: entry.id,
      position: index,
      sets: entry.sets.map((set, place) => ({
        ...set,
        position: place + 1,
        round: rounds.get(set.id) ?? null,
      })),
    })),
  };
}

/** Completions that the server holds and the phone has taken back. */
function unloggedSets(workout: LocalWorkout): string[] {
  const done = new Set<string>();
  for (const entry of workout.exercises) {
    for (const set of entry.sets) if (set.completed_at) done.add(set.id);
  }
  return Object.keys(workout.observedFacts ?? {}).filter(id => !done.has(id));
}

/** Takes from the answer to an upload only what the server knows better; edits made meanwhile stay. */
export function mergeServer(local: LocalWorkout, answer: WorkoutDetail): LocalWorkout {
  const { takenBack: _settled, begunAnew: _begun, ...rest } = local;
  const template = templateOf(answer);
  const entries = new Map((answer.exercises ?? []).map(entry => [entry.id, entry]));
  const { facts, untouched } = seenIn(answer);
  return {
    ...rest,
    ...noteAfter(local, answer.coach_note),
    ...(template !== undefined && { source_template_id: template }),
    assigned_by_user_id: answer.assigned_by_user_id ?? local.assigned_by_user_id,
    version: answer.version ?? null,
    observedFacts: facts,
    untouched,
    started_at: firstEnd(local, answer).started_at,
    theirEnd: theirEnd(local, answer),
    exercises: local.exercises.map(entry => {
      const known = entries.get(entry.id);
      return known ? mergeEntry(entry, known) : entry;
    }),
  };
}

/** Applies the phone's edits to the server's current copy, after the server refused an older base. */
export function rebaseOnServer(edited: LocalWorkout, server: WorkoutDetail): LocalWorkout {
  // Whoever goes on with a finished workout needs its times as they were.
  const isRunning = isResumed(edited, server);
  const local = isRunning ? { ...edited, timesFrom: undefined } : edited;
  const theirs = fromServer(server);
  const version = theirs.version ?? null;
  const note = noteBelow(local, theirs.coach_note);
  // A discarded workout goes back to its plan as it was, whatever was ticked since. Only when the
  // server has not heard of the workout and others have changed the plan, the two are merged.
  const isChangedPlan = server.status === 'planned' && local.untouched;
  if (local.revertToPlan && !isChangedPlan) return { ...local, version, ...note };

  const theirEntries = new Map(theirs.exercises.map(entry => [entry.id, entry]));
  const kept = local.exercises.flatMap(entry => {
    const their = theirEntries.get(entry.id);
    if (their) return [rebaseEntry(local, entry, their)];
    const wasThere = entry.server || isUntouched.entry(local, entry);
    const removedThere = wasThere && !local.takenBack?.[entry.id];
    return removedThere && !entry.sets.some(set => set.completed_at) ? [] : [entry];
  });
  const ourIds = new Set(local.exercises.map(entry => entry.id));
  const added = theirs.exercises.filter(
    entry => !ourIds.has(entry.id) && !isRemovedHere(local, entry),
  );
  const exercises = [...kept, ...serverOnlyGroups(kept, theirs.exercises, added)];
  // In a workout that is under way nothing changes places by itself.
  const isTheirOrder = local.status === 'planned' && isUntouched.order(local);
  const theirFields = EDITED_IN_WORKOUT.filter(field => isUntouched.field(local, field));
  // Nobody renames a workout that was begun.
  const isRenamed = local.status === 'planned' && !theirFields.includes('title');
  return normalizeSupersets({
    ...local,
    ...firstEnd(local, server, exercises),
    ...(isRunning && { status: 'in_progress' }),
    theirEnd: theirEnd(local, server),
    ...(theirs.source_template_id !== undefined && {
      source_template_id: theirs.source_template_id,
    }),
    ...fieldsOf(theirs, theirFields),
    title: isRenamed ? (local.title ?? theirs.title) : (theirs.title ?? local.title),
    ...note,
    assigned_by_user_id: theirs.assigned_by_user_id ?? local.assigned_by_user_id,
    version,
    exercises: isTheirOrder ? inOrderOf(theirs, exercises) : exercises,
    ...(local.plan && server.status === 'planned' && { plan: rebasePlan(local.plan, server) }),
  });
}

/** The entries in the order and the supersets of `theirs`; those that it lacks go last. */
function inOrderOf(theirs: LocalWorkout, entries: LocalWorkoutExercise[]): LocalWorkoutExercise[] {
  const left = new Map(entries.map(entry => [entry.id, entry]));
  const there = theirs.exercises.flatMap(({ id, superset_group }) => {
    const entry = left.get(id);
    left.delete(id);
    return entry ? [{ ...entry, superset_group }] : [];
  });
  return [...there, ...left.values()];
}

/**
 * Updates the plan that is kept with a started workout: if a coach has changed it since, discarding
 * the workout brings the changed plan back.
 */
function rebasePlan(plan: LocalWorkout, server: WorkoutDetail): LocalWorkout {
  return plan.syncedRevision < plan.revision ? rebaseOnServer(plan, server) : fromServer(server);
}

/**
 * A local workout in the server's form, so that it opens like any other while it waits for its
 * upload. It remembers what the server has seen: `fromServer` gives the same knowledge back.
 */
export function localResponse(
  workout: LocalWorkout,
  catalogById: Catalog,
  maxima: KnownMaxima,
): WorkoutDetail {
  const bars = barsOf(workout, catalogById, maxima);
  const { exercise_count: _count, ...summary } = localSummary(workout, catalogById);
  return {
    ...summary,
    ...fieldsOf(workout, WORKOUT_FIELDS),
    exercises: workout.exercises.map((entry, index) => ({
      ...fieldsOf(entry, ENTRY_FIELDS),
      id: entry.id,
      position: index,
      ...prescription(entry),
      previous_sets: entry.server?.previous_sets ?? [],
      sets: exerciseView(
        entry,
        catalogById.get(entry.exercise_id),
        maxima.oneRms[entry.exercise_id] ?? null,
        null,
        null,
        bars[index] ?? null,
      ).rows.map(row => ({
        ...row.set,
        position: row.index + 1,
        is_record: row.isRecord,
        is_best: row.isBest,
        estimated_one_rm_kg: row.estimatedOneRm,
      })),
    })),
    seen_by_server: seenOf(workout),
  };
}

/** The targets hold for one level; the maxima belong to the exercise. */
function prescription({ server, intensity_level }: LocalWorkoutExercise) {
  if (!server) return null;
  const { previous_sets: _sets, intensity_level: level, ...prescribed } = server;
  if (level === intensity_level) return prescribed;
  const { reference_one_rm_kg, record_one_rm_kg } = server;
  return { reference_one_rm_kg, record_one_rm_kg };
}

function seenOf({
  observedFacts = {},
  coachNoteSeen,
  takenBack,
  untouched,
  exercises,
}: LocalWorkout) {
  const seen: SeenByServer = { facts: observedFacts, coachNote: coachNoteSeen, sets: {} };
  if (takenBack) seen.takenBack = takenBack;
  if (untouched) seen.untouched = untouched;
  for (const { id, server, server_set_ids = [] } of exercises) {
    if (server) seen.sets[id] = server_set_ids;
  }
  return seen;
}
