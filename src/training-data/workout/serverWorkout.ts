import type { CatalogExercise, SeenByServer, WorkoutDetail } from '@/records/workoutRecords';
import type { LocalWorkout, LocalWorkoutExercise, WorkoutPayload } from '@/records/workoutTypes';
import { exerciseView } from '@/training-data/workout/exerciseView';
import { firstEnd, theirEnd } from '@/training-data/workout/firstEnd';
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

/** Converts a server record, or one made by `localResponse`, into the phone's own. */
export function fromServer(detail: WorkoutDetail): LocalWorkout {
  const seen = detail.seen_by_server ?? seenIn(detail);
  const template = templateOf(detail);
  return {
    id: detail.id,
    profile_id: detail.profile_id,
    ...(template !== undefined && { source_template_id: template }),
    title: detail.title ?? null,
    status: detail.status,
    scheduled_on: detail.scheduled_on ?? null,
    started_at: detail.started_at ?? null,
    finished_at: detail.finished_at ?? null,
    note: detail.note ?? null,
    coach_note: detail.coach_note ?? null,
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
    ...(workout.version != null && workout.revertToPlan && { revert_to_plan: true }),
    title: workout.title,
    status: workout.status,
    scheduled_on: workout.scheduled_on,
    started_at: workout.started_at,
    finished_at: workout.finished_at,
    note: workout.note,
    coach_note: workout.coach_note,
    exercises: workout.exercises.map((entry, index) => ({
      id: entry.id,
      exercise_id: entry.exercise_id,
      position: index,
      superset_group: entry.superset_group ?? null,
      intensity_level: entry.intensity_level,
      ...(entry.intensity_source !== undefined && { intensity_source: entry.intensity_source }),
      note: entry.note,
      ...(entry.planned_sets != null && { planned_sets: entry.planned_sets }),
      ...(entry.superset_rest_s !== undefined && { superset_rest_s: entry.superset_rest_s }),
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
  const { coachNoteWritten: _sent, takenBack: _settled, ...rest } = local;
  const template = templateOf(answer);
  const entries = new Map((answer.exercises ?? []).map(entry => [entry.id, entry]));
  const { facts, untouched } = seenIn(answer);
  return {
    ...rest,
    ...(template !== undefined && { source_template_id: template }),
    assigned_by_user_id: answer.assigned_by_user_id ?? local.assigned_by_user_id,
    version: answer.version ?? null,
    observedFacts: facts,
    untouched,
    theirEnd: theirEnd(local, answer),
    exercises: local.exercises.map(entry => {
      const known = entries.get(entry.id);
      return known ? mergeEntry(entry, known) : entry;
    }),
  };
}

/** Applies the phone's edits to the server's current copy, after the server refused an older base. */
export function rebaseOnServer(local: LocalWorkout, server: WorkoutDetail): LocalWorkout {
  const theirs = fromServer(server);
  const version = theirs.version ?? null;
  const wroteNote = local.coachNoteWritten ?? local.coachAction !== undefined;
  const coach_note = wroteNote ? local.coach_note : theirs.coach_note;
  // The plan goes back as it was, whatever was ticked since.
  if (local.revertToPlan) return { ...local, version, coach_note };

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
  return normalizeSupersets({
    ...local,
    ...firstEnd(local, server),
    theirEnd: theirEnd(local, server),
    ...(theirs.source_template_id !== undefined && {
      source_template_id: theirs.source_template_id,
    }),
    ...(isUntouched.workout(local) && { scheduled_on: theirs.scheduled_on, note: theirs.note }),
    title:
      local.status === 'planned' ? (local.title ?? theirs.title) : (theirs.title ?? local.title),
    coach_note,
    assigned_by_user_id: theirs.assigned_by_user_id ?? local.assigned_by_user_id,
    version,
    exercises: [...kept, ...serverOnlyGroups(kept, theirs.exercises, added)],
    ...(local.plan && server.status === 'planned' && { plan: rebasePlan(local.plan, server) }),
  });
}

/** Changed by a coach since it was started here, the plan comes back changed when the workout is discarded. */
function rebasePlan(plan: LocalWorkout, server: WorkoutDetail): LocalWorkout {
  return plan.syncedRevision < plan.revision ? rebaseOnServer(plan, server) : fromServer(server);
}

/**
 * A local workout in the server's form, so that it opens like any other while it waits for its
 * upload. It remembers what the server has seen: `fromServer` gives the same knowledge back.
 */
export function localResponse(
  workout: LocalWorkout,
  catalogById: ReadonlyMap<string, CatalogExercise>,
  oneRms: Record<string, number>,
  recordBars: Record<string, number>,
): WorkoutDetail {
  const { exercise_count: _count, ...summary } = localSummary(workout, catalogById);
  return {
    ...summary,
    note: workout.note,
    coach_note: workout.coach_note,
    exercises: workout.exercises.map((entry, index) => ({
      id: entry.id,
      exercise_id: entry.exercise_id,
      position: index,
      superset_group: entry.superset_group ?? null,
      superset_rest_s: entry.superset_rest_s ?? null,
      note: entry.note,
      intensity_level: entry.intensity_level,
      intensity_source: entry.intensity_source ?? null,
      planned_sets: entry.planned_sets ?? null,
      ...prescription(entry),
      previous_sets: entry.server?.previous_sets ?? [],
      sets: exerciseView(
        entry,
        catalogById.get(entry.exercise_id),
        oneRms[entry.exercise_id] ?? null,
        null,
        recordBars[entry.exercise_id] ?? null,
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
function prescription(entry: LocalWorkoutExercise) {
  const server = entry.server;
  const fits = server && server.intensity_level === entry.intensity_level ? server : null;
  return {
    reference_one_rm_kg: server?.reference_one_rm_kg ?? null,
    record_one_rm_kg: server?.record_one_rm_kg ?? null,
    target_percent_min: fits?.target_percent_min ?? null,
    target_percent_max: fits?.target_percent_max ?? null,
    target_sets_min: fits?.target_sets_min ?? null,
    target_sets_max: fits?.target_sets_max ?? null,
    target_reps_min: fits?.target_reps_min ?? null,
    target_reps_max: fits?.target_reps_max ?? null,
    rest_min_s: fits?.rest_min_s ?? null,
    rest_max_s: fits?.rest_max_s ?? null,
  };
}

function seenOf(workout: LocalWorkout): SeenByServer {
  const seen: SeenByServer = { facts: workout.observedFacts ?? {}, sets: {} };
  if (workout.takenBack) seen.takenBack = workout.takenBack;
  if (workout.untouched) seen.untouched = workout.untouched;
  for (const entry of workout.exercises) {
    if (entry.server) seen.sets[entry.id] = entry.server_set_ids ?? [];
  }
  return seen;
}
