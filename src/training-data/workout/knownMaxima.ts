import { isDeepEqual } from '@/foundation/store/isDeepEqual';
import type { CurrentOneRm } from '@/records/operationTypes';
import type { Catalog, WorkoutDetail, WorkoutListItem } from '@/records/workoutRecords';
import type {
  ExerciseView,
  KnownMaxima,
  LocalWorkout,
  LocalWorkoutExercise,
  OutboxEntry,
} from '@/records/workoutTypes';
import { maximaToBeat, bestEstimateOf, byStart, higherOf } from '@/training-data/maxima';
import { doneWorkouts, workoutDate } from '@/training-data/weekStreak';
import { exerciseView, recordBar } from '@/training-data/workout/exerciseView';

interface Known extends Omit<KnownMaxima, 'unsent'> {
  serverRows: readonly WorkoutListItem[];
  /** In the order in which they will be stored. */
  uploads: readonly OutboxEntry[];
  catalogById: Catalog;
  cachedWorkout: (row: WorkoutListItem) => WorkoutDetail | null;
}

/** What a workout is measured against until the server has told. */
export function createMaximaLookup({
  serverRows,
  uploads,
  catalogById,
  cachedWorkout,
  ...now
}: Known) {
  /** Of equal starts, what the server has comes first, then what waits longest. */
  function placeOf(workout: LocalWorkout) {
    const at = uploads.findIndex(({ id }) => id === workout.id);
    // Rows made on the phone write 0 for a workout that the server has never seen.
    const turn = workout.version ? -1 : at < 0 ? uploads.length : at;
    const storedAt = String(turn + 1).padStart(9, '0');
    return { id: workout.id, from: timeOf(workout), storedAt, isTyped: false };
  }

  function unsentBefore(workout: LocalWorkout) {
    const unsent: Record<string, number> = {};
    const place = placeOf(workout);
    for (const upload of doneWorkouts(uploads)) {
      if (upload.id === workout.id || byStart(placeOf(upload), place) > 0) continue;
      for (const entry of upload.exercises) {
        const id = entry.exercise_id;
        const best = higherOf(bestEstimateOf(entry, catalogById.get(id)?.kind), unsent[id] ?? null);
        if (best !== null) unsent[id] = best;
      }
    }
    return unsent;
  }

  /** A correction that waits takes the place of the server's copy, and keeps what that told. */
  const measuredIn = (row: WorkoutListItem) =>
    cachedWorkout(row)?.exercises ??
    uploads
      .find(({ id }) => id === row.id)
      ?.exercises.map(({ exercise_id, server }) => ({ exercise_id, ...server })) ??
    [];

  /**
   * The maxima as they were when a past workout was done: those of the next workout with the
   * exercise, and today's where there is none.
   */
  function maximaThen(workout: LocalWorkout) {
    const open = new Set(
      workout.exercises.filter(entry => !entry.server).map(entry => entry.exercise_id),
    );
    if (open.size === 0) return now;
    const start = timeOf(workout);
    const later = doneWorkouts(serverRows)
      .filter(row => row.id !== workout.id && timeOf(row) > start)
      // The server lists the newest first, of equal starts the one that was stored last.
      .reverse()
      .sort((a, b) => timeOf(a) - timeOf(b));
    const oneRms = { ...now.oneRms };
    const recordBars = { ...now.recordBars };
    for (const row of later) {
      if (open.size === 0) break;
      for (const entry of measuredIn(row)) {
        const { exercise_id: id, reference_one_rm_kg, record_one_rm_kg } = entry;
        if (record_one_rm_kg === undefined || !open.delete(id)) continue;
        putMaximum(oneRms, id, reference_one_rm_kg);
        putMaximum(recordBars, id, record_one_rm_kg);
      }
    }
    return { oneRms, recordBars };
  }

  return (workout: LocalWorkout): KnownMaxima => {
    const { oneRms, recordBars } = workout.status === 'done' ? maximaThen(workout) : now;
    const { runningOneRms } = workout;
    return {
      oneRms: runningOneRms ? { ...oneRms, ...runningOneRms } : oneRms,
      recordBars,
      unsent: unsentBefore(workout),
    };
  };
}

const timeOf = (workout: LocalWorkout | WorkoutListItem) => workoutDate(workout).getTime();

function putMaximum(maxima: Record<string, number>, id: string, kg: number | null | undefined) {
  if (kg == null) delete maxima[id];
  else maxima[id] = kg;
}

/**
 * The exercises of waiting workouts that the server has stored already, although its answer was lost. Its
 * list of maxima contains their results, and a workout must not be compared with itself.
 */
export function exerciseIdsOnServer(
  uploads: readonly OutboxEntry[],
  serverRows: readonly WorkoutListItem[],
): string[] {
  const isTaken = ({ id, version }: OutboxEntry) =>
    serverRows.some(row => row.id === id && row.status === 'done' && row.version !== version);
  return uploads
    .filter(isTaken)
    .flatMap(upload => upload.exercises.map(entry => entry.exercise_id));
}

interface ListedMaxima extends Omit<KnownMaxima, 'unsent'> {
  oneRmVersions: Record<string, string>;
}

/**
 * The server's list of maxima by exercise, and the same as it is for the running workout. What hasn't
 * changed stays the same object, and exercises in `unconfirmed` keep what was held before.
 */
export function maximaByExercise(
  items: readonly CurrentOneRm[],
  held: ListedMaxima,
  unconfirmed: readonly string[],
) {
  const now: ListedMaxima = { oneRms: {}, recordBars: {}, oneRmVersions: {} };
  const running: Omit<KnownMaxima, 'unsent'> = { oneRms: {}, recordBars: {} };
  for (const item of items) {
    const { exercise_id: id, one_rm_kg, best_one_rm_kg: best } = item;
    const { running_one_rm_kg, running_best_one_rm_kg = best } = item;
    now.oneRms[id] = one_rm_kg;
    now.oneRmVersions[id] = item.history_version ?? String(one_rm_kg);
    putMaximum(now.recordBars, id, best);
    putMaximum(running.oneRms, id, running_one_rm_kg);
    putMaximum(running.recordBars, id, running_best_one_rm_kg);
  }
  for (const id of unconfirmed) {
    putMaximum(now.oneRms, id, held.oneRms[id]);
    for (const { recordBars } of [now, running]) putMaximum(recordBars, id, held.recordBars[id]);
  }
  const same = <Values>(before: Values, after: Values) =>
    isDeepEqual(before, after) ? before : after;
  return {
    oneRms: same(held.oneRms, now.oneRms),
    recordBars: same(held.recordBars, now.recordBars),
    oneRmVersions: same(held.oneRmVersions, now.oneRmVersions),
    running,
  };
}

/** The running workout after the list of maxima has come. */
export const workoutWithMaxima = (
  workout: LocalWorkout,
  { oneRms, recordBars }: Omit<KnownMaxima, 'unsent'>,
  catalogById: Catalog,
) => withRunningOneRms(withNewBars(workout, recordBars, catalogById), oneRms);

/** What the sets of each entry must beat to be records. */
export function recordBarsOf(
  { exercises }: { exercises: readonly LocalWorkoutExercise[] },
  catalogById: Catalog,
  { oneRms, recordBars, unsent }: KnownMaxima,
): (number | null)[] {
  return maximaToBeat(
    exercises.map(entry => {
      const { exercise_id: exerciseId, server } = entry;
      const reference = server?.reference_one_rm_kg ?? oneRms[exerciseId] ?? null;
      const known = recordBar(server, reference, recordBars[exerciseId]);
      return {
        exerciseId,
        best: bestEstimateOf(entry, catalogById.get(exerciseId)?.kind),
        bar: higherOf(known, unsent[exerciseId] ?? null),
      };
    }),
  );
}

/** The best estimate of an exercise in a workout. */
export const bestOneRmIn = (
  { exercises }: LocalWorkout,
  exerciseId: string,
  catalogById: Catalog,
) =>
  exercises
    .filter(entry => entry.exercise_id === exerciseId)
    .map(entry => bestEstimateOf(entry, catalogById.get(exerciseId)?.kind))
    .reduce(higherOf, null);

/** Its records must beat what was typed in meanwhile, unless that was lifted here before. */
function withNewBars(
  workout: LocalWorkout,
  recordBars: KnownMaxima['recordBars'],
  catalogById: Catalog,
): LocalWorkout {
  let isChanged = false;
  const exercises = workout.exercises.map(entry => {
    const { exercise_id: id, server } = entry;
    const bar = recordBars[id] ?? null;
    if (!server || bar === server.record_one_rm_kg) return entry;
    const isHigher = (bar ?? 0) > (server.record_one_rm_kg ?? 0);
    if (isHigher && (bar ?? 0) <= (bestOneRmIn(workout, id, catalogById) ?? 0)) return entry;
    isChanged = true;
    return { ...entry, server: { ...server, record_one_rm_kg: bar } };
  });
  return isChanged ? { ...workout, exercises } : workout;
}

/** The running workout keeps the loads that it began with: a maximum typed in since counts from the next one on. */
function withRunningOneRms(
  workout: LocalWorkout,
  oneRms: Readonly<Record<string, number>>,
): LocalWorkout {
  return isDeepEqual(workout.runningOneRms ?? {}, oneRms)
    ? workout
    : { ...workout, runningOneRms: oneRms };
}

/** The exercises of a workout in which no set is due. */
export function finishedExerciseViews(
  workout: LocalWorkout,
  catalogById: Catalog,
  maxima: KnownMaxima,
): ExerciseView[] {
  const bars = recordBarsOf(workout, catalogById, maxima);
  return workout.exercises.map((entry, index) => {
    const id = entry.exercise_id;
    return exerciseView(entry, catalogById.get(id), maxima.oneRms[id], null, null, bars[index]);
  });
}
