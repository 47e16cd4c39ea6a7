import { byEnd, type Maximum, maximaThatCount, recordWorkoutIds } from '@/training-data/maxima';

import type { Database } from '../base/database';
import type { StoredWorkout } from './storedWorkout';

const MAX_KEPT = 200_000;

interface MaximaCache {
  maxima: Map<string, Maximum[]>;
  size: number;
  dataVersion: string;
}

const maximaCaches = new WeakMap<Database, MaximaCache>();

/**
 * The maxima in memory, by diary and exercise, so that a diary of many years opens as fast as a young
 * one. They are dropped when another process has written to the database, or after a rollback.
 */
function cacheOf(db: Database): MaximaCache {
  const known = maximaCaches.get(db);
  const dataVersion = db.dataVersion();
  if (known?.dataVersion === dataVersion && known.size < MAX_KEPT) return known;
  const book = { maxima: new Map<string, Maximum[]>(), size: 0, dataVersion };
  maximaCaches.set(db, book);
  return book;
}

/** All maxima of an exercise, by their ends. */
export function maximaOfExercise(db: Database, profileId: string, exerciseId: string): Maximum[] {
  const book = cacheOf(db);
  const key = `${profileId} ${exerciseId}`;
  const known = book.maxima.get(key);
  if (known) return known;
  const done = db.all<DoneWorkout & { best: number }>(
    `SELECT id, w.moment, finished_at, stored_at, max(best) AS best
     FROM workout_entries AS e JOIN workouts AS w ON w.id = workout_id
     WHERE e.profile_id = ? AND exercise_id = ? AND e.status = 'done' AND best IS NOT NULL
     GROUP BY workout_id`,
    profileId,
    exerciseId,
  );
  const typed = db.all<{ id: string; one_rm_kg: number; recorded_at: string; typed_at: string }>(
    'SELECT * FROM one_rms WHERE profile_id = ? AND exercise_id = ?',
    profileId,
    exerciseId,
  );
  const maxima = [
    ...done.map(row => fromWorkout(row, row.best)),
    ...typed.map(row => createTypedMaximum(row.id, row.one_rm_kg, row.recorded_at, row.typed_at)),
  ].sort(byEnd);
  if (maxima.length) book.maxima.set(key, maxima);
  book.size += maxima.length;
  return maxima;
}

type DoneWorkout = Pick<StoredWorkout, 'id' | 'moment' | 'finished_at' | 'stored_at'>;

const fromWorkout = ({ id, moment, finished_at, stored_at }: DoneWorkout, kg: number): Maximum => ({
  id,
  kg,
  from: Date.parse(moment),
  at: Date.parse(finished_at ?? moment),
  storedAt: stored_at,
  isTyped: false,
});

export function createTypedMaximum(
  id: string,
  kg: number,
  recordedAt: string,
  storedAt: string,
): Maximum {
  const at = Date.parse(recordedAt);
  return { id, kg, from: at, at, storedAt, isTyped: true };
}

/** A workout was stored or deleted (`kg` null: it has no estimate of this exercise any more). */
export function updateMaximaCache(
  db: Database,
  profileId: string,
  exerciseId: string,
  workout: DoneWorkout,
  kg: number | null,
) {
  const { maxima: pages } = cacheOf(db);
  const key = `${profileId} ${exerciseId}`;
  const others = pages.get(key)?.filter(maximum => maximum.id !== workout.id);
  if (!others) return;
  if (kg !== null) others.push(fromWorkout(workout, kg));
  pages.set(key, others.sort(byEnd));
}

export function clearMaximaCache(db: Database, profileId: string, exerciseId: string) {
  cacheOf(db).maxima.delete(`${profileId} ${exerciseId}`);
}

/** The maxima that set the working weights, oldest first. */
export const oneRmHistoryOf = (db: Database, profileId: string, exerciseId: string) =>
  maximaThatCount(maximaOfExercise(db, profileId, exerciseId));

/**
 * The ids of the workouts that hold a record in one of the exercises of these done ones. Most exercises
 * have been done better before all of these, which is known without reading years of maxima.
 */
export const workoutIdsWithRecords = (
  db: Database,
  profileId: string,
  done: readonly { id: string }[],
): Set<string> =>
  new Set(
    db
      .all<{ exercise_id: string }>(
        `SELECT exercise_id FROM (
           SELECT exercise_id, max(best) AS best, min(moment) AS since FROM workout_entries
           WHERE workout_id IN (SELECT value FROM json_each(?)) GROUP BY exercise_id
         ) AS now WHERE best IS NOT NULL AND NOT EXISTS (
           SELECT 1 FROM workout_entries AS old WHERE profile_id = ? AND status = 'done'
             AND old.exercise_id = now.exercise_id AND old.best >= now.best AND ended_at < since
         )`,
        JSON.stringify(done.map(({ id }) => id)),
        profileId,
      )
      .flatMap(({ exercise_id }) => recordWorkoutIds(maximaOfExercise(db, profileId, exercise_id))),
  );
