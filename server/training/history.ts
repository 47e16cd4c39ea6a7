import { DAY_MS } from '@/foundation/language/days';
import { isNewRecord } from '@/training-data/trainingMath';

import type { Database } from '../base/database';

/** One known maximum of an exercise: a typed value, or the best estimate of a done workout. */
export interface Maximum {
  /** Its own id when it was typed in, else the workout's. */
  id: string;
  kg: number;
  /** Epoch milliseconds. */
  at: number;
  /** When it was typed in; null for a workout's. */
  typedAt: string | null;
}

const EIGHT_WEEKS = 56 * DAY_MS;
const SAME_KG = 0.005;
const MOST_KEPT = 200_000;

interface Book {
  pages: Map<string, Maximum[]>;
  size: number;
  era: string;
}

const books = new WeakMap<Database, Book>();

/**
 * The maxima in memory, by diary and exercise, so that a diary of many years opens as fast as a young
 * one. They are dropped when the database has changed behind them.
 */
function bookOf(db: Database): Book {
  const known = books.get(db);
  const era = db.era();
  if (known?.era === era && known.size < MOST_KEPT) return known;
  const book = { pages: new Map<string, Maximum[]>(), size: 0, era };
  books.set(db, book);
  return book;
}

const byTime = (a: Maximum, b: Maximum) =>
  a.at - b.at || Number(a.typedAt !== null) - Number(b.typedAt !== null);

function maximaOf(db: Database, profileId: string, exerciseId: string): Maximum[] {
  const book = bookOf(db);
  const key = `${profileId} ${exerciseId}`;
  const known = book.pages.get(key);
  if (known) return known;
  const done = db.all<{ workout_id: string; ended_at: string; best: number }>(
    `SELECT workout_id, ended_at, max(best) AS best FROM workout_entries
     WHERE profile_id = ? AND exercise_id = ? AND status = 'done' AND best IS NOT NULL
     GROUP BY workout_id`,
    profileId,
    exerciseId,
  );
  const typed = db.all<{ id: string; one_rm_kg: number; recorded_at: string; typed_at: string }>(
    'SELECT * FROM one_rms WHERE profile_id = ? AND exercise_id = ? ORDER BY typed_at',
    profileId,
    exerciseId,
  );
  const maxima = [
    ...done.map(row => fromWorkout(row.workout_id, row.ended_at, row.best)),
    ...typed.map(row => ({
      id: row.id,
      kg: row.one_rm_kg,
      at: Date.parse(row.recorded_at),
      typedAt: row.typed_at,
    })),
  ].sort(byTime);
  if (maxima.length) book.pages.set(key, maxima);
  book.size += maxima.length;
  return maxima;
}

function fromWorkout(id: string, ended: string, kg: number): Maximum {
  return { id, kg, at: Date.parse(ended), typedAt: null };
}

/** A workout was stored or deleted (`kg` null: it has no estimate of this exercise any more). */
export function noteWorkout(
  db: Database,
  profileId: string,
  exerciseId: string,
  workout: { id: string; ended_at: string },
  kg: number | null,
) {
  const { pages } = bookOf(db);
  const key = `${profileId} ${exerciseId}`;
  const others = pages.get(key)?.filter(maximum => maximum.id !== workout.id);
  if (!others) return;
  if (kg !== null) others.push(fromWorkout(workout.id, workout.ended_at, kg));
  pages.set(key, others.sort(byTime));
}

export function forgetMaxima(db: Database, profileId: string, exerciseId: string) {
  bookOf(db).pages.delete(`${profileId} ${exerciseId}`);
}

/**
 * The maxima that set the working weights, oldest first. A workout counts only when it beats the newest
 * of them or when that one is eight weeks old, so that an easy day doesn't lower the weights. What was
 * typed in always counts.
 */
export function historyOf(
  db: Database,
  profileId: string,
  exerciseId: string,
  counts: (maximum: Maximum) => boolean = () => true,
): Maximum[] {
  const history: Maximum[] = [];
  let newest: Maximum | undefined;
  for (const maximum of maximaOf(db, profileId, exerciseId)) {
    if (!counts(maximum)) continue;
    const gain = newest ? maximum.kg - newest.kg : Infinity;
    const isOld = newest !== undefined && maximum.at - newest.at > EIGHT_WEEKS;
    if (maximum.typedAt !== null || gain > SAME_KG || (isOld && gain < -SAME_KG)) {
      newest = maximum;
      history.push(maximum);
    }
  }
  return history;
}

export const highest = (history: readonly Maximum[]): number | null =>
  history.length ? Math.max(...history.map(maximum => maximum.kg)) : null;

/** The ids of those done workouts that hold a new record. */
export function withRecord(
  db: Database,
  profileId: string,
  workouts: readonly { id: string; moment: string }[],
): Set<string> {
  const starts = new Map(workouts.map(({ id, moment }) => [id, Date.parse(moment)]));
  const holding = new Set<string>();
  for (const exerciseId of workouts.length ? estimatedExercises(db, profileId) : []) {
    let highestYet = 0;
    const bars = historyOf(db, profileId, exerciseId).map(({ at, kg }) => {
      highestYet = Math.max(highestYet, kg);
      return { at, kg: highestYet };
    });
    for (const { id, kg } of maximaOf(db, profileId, exerciseId)) {
      const start = starts.get(id);
      if (start === undefined) continue;
      const bar = bars.findLast(({ at }) => at < start);
      if (!bar || isNewRecord(kg, bar.kg)) holding.add(id);
    }
  }
  return holding;
}

/** The exercises for which done workouts have an estimate. */
const estimatedExercises = (db: Database, profileId: string) =>
  db
    .all<{ exercise_id: string }>(
      `SELECT DISTINCT exercise_id FROM workout_entries
       WHERE profile_id = ? AND best IS NOT NULL AND status = 'done'`,
      profileId,
    )
    .map(row => row.exercise_id);
