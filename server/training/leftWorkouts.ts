import type { Database } from '../base/database';
import type { Call } from '../base/operation';
import type { StoredWorkout } from './storedWorkout';

const MAX_ID = 100;
const KEPT_MS = 60 * 24 * 60 * 60_000;

/** Phones may leave their id out. */
export function phoneOf({ body, query }: Call): string | null {
  const id = body.phone_id ?? query('phone_id');
  return typeof id === 'string' && id.length <= MAX_ID ? id : null;
}

/** The workout as people changed it, without what only the server knows. */
const told = ({ changed_by: _by, lead: _lead, ...workout }: StoredWorkout) => workout;

/** Somebody else changes it now: the phone that has left it so may never have got the answer. */
export function keepLeft(db: Database, before: StoredWorkout | undefined, phone: string | null) {
  if (!before?.changed_by || before.changed_by === phone) return;
  const { id, changed_by, version } = before;
  const text = JSON.stringify(told(before));
  db.run('INSERT OR REPLACE INTO left_workouts VALUES (?, ?, ?, ?)', id, changed_by, version, text);
}

/** As this phone has left the workout last, if that was after the version that it knows. */
export function leftBy(
  db: Database,
  phone: string | null,
  workout: StoredWorkout,
  known: number,
): object | undefined {
  if (phone === null) return undefined;
  if (workout.changed_by === phone && workout.version > known) return told(workout);
  const left = db.one<{ workout: string }>(
    'SELECT workout FROM left_workouts WHERE workout_id = ? AND phone_id = ? AND version > ?',
    workout.id,
    phone,
    known,
  );
  return left && (JSON.parse(left.workout) as object);
}

/** A phone that comes back even later is told nothing of its own last change. */
export function forgetOldLeft(db: Database) {
  const last = new Date(db.now().getTime() - KEPT_MS).toISOString();
  db.run(
    'DELETE FROM left_workouts WHERE workout_id IN (SELECT id FROM workouts WHERE updated_at < ?)',
    last,
  );
}
