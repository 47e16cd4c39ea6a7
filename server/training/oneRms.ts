import { newId } from '@/foundation/store/newId';
import type { OneRmEntry } from '@/records/workoutRecords';

import { instant, isEmpty, number, text } from '../base/checks';
import type { Database } from '../base/database';
import type { DiaryCall, Operation } from '../base/operation';
import { NO_RECORD, refuse, wrong } from '../base/refusal';
import { catalogueOf } from './catalogue';
import { forgetMaxima, highest, historyOf, type Maximum } from './history';
import { renewWorkouts } from './renewing';

/** After a lost answer, people press the button again within this time. */
const REPEATS_MS = 10 * 60_000;

interface Entry extends OneRmEntry {
  exercise_id: string;
}

const entry = (exercise_id: string, { id, kg, at, typedAt }: Maximum): Entry => ({
  id: typedAt === null ? `${id}:${exercise_id}` : id,
  exercise_id,
  one_rm_kg: kg,
  recorded_at: new Date(at).toISOString(),
  source: typedAt === null ? 'workout' : 'manual',
});

function current({ db, profileId }: DiaryCall) {
  const ids = db.all<{ exercise_id: string }>(
    `SELECT DISTINCT exercise_id FROM workout_entries
     WHERE profile_id = ? AND best IS NOT NULL AND status = 'done'
     UNION SELECT exercise_id FROM one_rms WHERE profile_id = ?`,
    profileId,
    profileId,
  );
  return ids.map(({ exercise_id }) => {
    const history = historyOf(db, profileId, exercise_id);
    return {
      exercise_id,
      one_rm_kg: history.at(-1)?.kg,
      best_one_rm_kg: highest(history),
    };
  });
}

export function addMaximum(
  db: Database,
  profileId: string,
  exerciseId: string,
  kg: number,
  recordedAt: string,
): Entry {
  const id = newId();
  const now = db.now().toISOString();
  db.run(
    'INSERT INTO one_rms VALUES (?, ?, ?, ?, ?, ?)',
    id,
    profileId,
    exerciseId,
    kg,
    recordedAt,
    now,
  );
  forgetMaxima(db, profileId, exerciseId);
  renewWorkouts(db, profileId, [exerciseId], recordedAt);
  const maximum = { id, kg, at: Date.parse(recordedAt), typedAt: now };
  return entry(exerciseId, maximum);
}

function add({ db, profileId, body, now }: DiaryCall) {
  const exerciseId = text(body.exercise_id, 'exercise_id', 100, 1);
  if (!catalogueOf(db, profileId).has(exerciseId)) refuse(404, NO_RECORD);
  const kg = number(body.one_rm_kg, 'one_rm_kg', 0, 1000);
  if (kg === 0) wrong('one_rm_kg');
  const at = isEmpty(body.recorded_at) ? now : instant(body.recorded_at, 'recorded_at');
  // An equal value is taken for a repeated request whose first answer was lost, unless another value
  // was typed in between.
  const history = historyOf(db, profileId, exerciseId);
  const isDated = !isEmpty(body.recorded_at);
  const since = Date.parse(at) - (isDated ? 0 : REPEATS_MS);
  const again = (isDated ? history : history.slice(-1)).find(
    known =>
      known.typedAt !== null && known.kg === kg && known.at >= since && known.at <= Date.parse(at),
  );
  return again ? entry(exerciseId, again) : addMaximum(db, profileId, exerciseId, kg, at);
}

function remove({ db, profileId, part }: DiaryCall) {
  const exerciseId = part('exerciseId');
  const id = part('oneRmId');
  const typed = db.one<{ recorded_at: string }>(
    'SELECT recorded_at FROM one_rms WHERE id = ? AND profile_id = ? AND exercise_id = ?',
    id,
    profileId,
    exerciseId,
  );
  if (!typed) {
    const isComputed = historyOf(db, profileId, exerciseId).some(
      maximum => entry(exerciseId, maximum).id === id,
    );
    if (isComputed) refuse(409, '1ПМ из тренировки удаляется вместе с ней');
    refuse(404, NO_RECORD);
  }
  db.run('DELETE FROM one_rms WHERE id = ?', id);
  forgetMaxima(db, profileId, exerciseId);
  renewWorkouts(db, profileId, [exerciseId], typed.recorded_at);
}

export const oneRmOperations: Operation[] = [
  {
    method: 'GET',
    path: '/profiles/:profileId/one-rms',
    who: 'R',
    diary: 'path',
    run: call => ({ items: current(call) }),
  },
  {
    method: 'GET',
    path: '/profiles/:profileId/one-rms/:exerciseId',
    who: 'R',
    diary: 'path',
    run: ({ db, profileId, part }) => ({
      items: historyOf(db, profileId, part('exerciseId')).map(maximum =>
        entry(part('exerciseId'), maximum),
      ),
    }),
  },
  {
    method: 'POST',
    path: '/profiles/:profileId/one-rms',
    who: 'W',
    diary: 'path',
    takes: 'json',
    run: add,
  },
  {
    method: 'DELETE',
    path: '/profiles/:profileId/one-rms/:exerciseId/:oneRmId',
    who: 'W',
    diary: 'path',
    run: remove,
  },
];
