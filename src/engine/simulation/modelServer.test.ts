import { randomFillSync } from 'node:crypto';

import * as fc from 'fast-check';

import { contentOf, timesOf } from '@/engine/simulation/ledger';
import type { StoredWorkout } from '@/engine/simulation/modelServer';
import { DIARIES } from '@/engine/simulation/phoneWorldService';
import { anyStory, play } from '@/engine/simulation/storyService';
import { takeRandomBytesFrom } from '@/foundation/store/newId';
import type { AuthSession, Profile } from '@/records/accountRecords';
import type { WorkoutDetail } from '@/records/workoutRecords';

import { createServer, type RunningServer } from '../../../server/createServer';

let server: RunningServer;
let token = '';

async function ask<T>(method: string, path: string, body?: object): Promise<[number, T]> {
  const answer = await fetch(server.url + path, {
    method,
    headers: { 'Content-Type': 'application/json', Authorization: `Bearer ${token}` },
    body: body && JSON.stringify(body),
  });
  const text = await answer.text();
  return [answer.status, (text ? JSON.parse(text) : undefined) as T];
}

beforeAll(async () => {
  server = await createServer();
  const account = { display_name: 'Анна', email: 'anna@test.ru', password: 'secret12' };
  const [, { token: issued = '' }] = await ask<AuthSession>('POST', '/auth/register', {
    ...account,
    create_self_profile: false,
  });
  token = issued;
});
afterAll(() => server.close());

const told = (workout: WorkoutDetail | StoredWorkout | undefined) =>
  workout && [
    workout.status,
    workout.version,
    timesOf(workout),
    workout.coach_note,
    [...contentOf(workout).entries],
    [...contentOf(workout).sets],
  ];

test('the real server answers every request of a story as the model did', async () => {
  const isSame = fc.asyncProperty(anyStory(fc), async story => {
    const { world } = await play(story);
    takeRandomBytesFrom(bytes => randomFillSync(bytes)); // The story had countable ids.
    // All stories share one server, so each has diaries of its own, and its workouts get ids with
    // another beginning.
    const diaries = new Map<string, string>();
    for (const { id } of DIARIES) {
      const [, diary] = await ask<Profile>('POST', '/profiles', { display_name: id });
      diaries.set(id, diary.id);
    }
    const [prefix = ''] = diaries.values();
    for (const { method, path, body, status, workout, yours } of world.server.calls) {
      const place = path.replace('/workouts/', `/workouts/${prefix}-`);
      const profile_id = body && 'profile_id' in body && diaries.get(String(body.profile_id));
      const [realStatus, answer] = await ask<
        WorkoutDetail & { detail?: { workout?: WorkoutDetail; yours?: WorkoutDetail } }
      >(method, place, body && { ...body, ...(profile_id && { profile_id }) });
      const real = realStatus === 200 ? answer : answer?.detail?.workout;
      const answers = [realStatus, told(real), told(answer?.detail?.yours)];
      expect([method, path, ...answers]).toEqual([
        method,
        path,
        status,
        told(workout),
        told(yours),
      ]);
    }
  });
  await fc.assert(isSame, { numRuns: 60 });
});
