import type { StoredWorkout } from '@/engine/simulation/modelServer';
import type { WorkoutRules } from '@/engine/simulation/phoneWorldService';
import type { Profile } from '@/records/accountRecords';

import type { Database } from '../base/database';
import type { DiaryCall } from '../base/operation';
import { Refusal } from '../base/refusal';
import { LIST_COLUMNS, listItems } from '../training/storedWorkout';
import { workoutOperations } from '../training/workouts';

const asSent = <T>(value: unknown) => JSON.parse(JSON.stringify(value ?? null)) as T;

/** The server's own operations on workouts as one member of a diary meets them, without the net. */
export function rulesFor(
  db: Database,
  user_id: string,
  { id: profile_id, relationship }: Profile,
): WorkoutRules {
  const role = relationship === 'self' ? 'owner' : 'editor';
  const member = { profile_id, user_id, relationship, role };
  db.run(
    `INSERT OR IGNORE INTO members (profile_id, user_id, relationship, role, since)
     VALUES (?, ?, ?, ?, '')`,
    profile_id,
    user_id,
    relationship,
    role,
  );

  function ask(method: string, path: string, id: string, body: object = {}, query: object = {}) {
    const place = `/workouts/:workoutId${path}`;
    const operation = workoutOperations.find(one => one.method === method && one.path === place);
    const run = operation?.run as (call: DiaryCall) => unknown;
    const asked = new Map<string, unknown>(Object.entries(query));
    const call = {
      db,
      user: { id: user_id },
      member,
      profileId: profile_id,
      part: () => id,
      query: (name: string) => asked.get(name) ?? null,
      body,
      now: db.now().toISOString(),
    } as unknown as DiaryCall;
    try {
      return asSent<StoredWorkout>(db.together(() => run(call)));
    } catch (error) {
      if (!(error instanceof Refusal)) throw error;
      const { status, message } = error;
      const answer = { name: 'ApiError', status, detail: asSent(error.detail) };
      throw Object.assign(new Error(message), answer);
    }
  }

  return {
    list: diary => {
      const sql = `SELECT ${LIST_COLUMNS} FROM workouts WHERE profile_id = ?`;
      return asSent([...listItems(db.all(sql, diary))]);
    },
    get: id => ask('GET', '', id),
    put: (id, payload) => ask('PUT', '', id, payload),
    comment: (id, payload) => ask('PUT', '/coach-note', id, payload),
    lead: (id, phone_id) => ask('POST', '/lead', id, {}, { phone_id }),
    resume: (id, base_version, utc_offset_minutes, phone_id) =>
      ask('POST', '/resume', id, {}, { base_version, utc_offset_minutes, phone_id }),
    delete: (id, base_version, phone_id) =>
      void ask('DELETE', '', id, {}, { base_version, phone_id }),
  };
}
