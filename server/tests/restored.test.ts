import { copyFileSync, readdirSync, readFileSync, rmSync, symlinkSync } from 'node:fs';
import { join } from 'node:path';

import type { SetRecord, WorkoutDetail } from '@/records/workoutRecords';
import type { LocalWorkout, WorkoutConflict } from '@/records/workoutTypes';
import { rebaseOnServer } from '@/training-data/workout/merging/mergedWorkout';
import { basedOn, asMergeBase } from '@/training-data/workout/merging/workoutBase';
import { fromServer, toPayload } from '@/training-data/workout/serverWorkout';

import { backUp } from '../base/backup';
import { createServer, type RunningServer } from '../createServer';
import {
  ask,
  newFolder,
  type Person,
  PNG,
  formWith,
  register,
  start,
  stop,
  workoutBody,
} from './world';

const NOW = '2026-03-11T12:00:00.000Z';

interface Answer extends WorkoutDetail {
  detail?: WorkoutConflict;
}

const done = (workout: LocalWorkout | WorkoutDetail) =>
  workout.exercises?.[0]?.sets?.map(set => Boolean(set.completed_at));

/** The workout as a phone has it after a change of one set. */
const changed = (
  workout: LocalWorkout,
  place: number,
  change: Partial<SetRecord>,
): LocalWorkout => ({
  ...workout,
  exercises: workout.exercises.map(entry => ({
    ...entry,
    sets: entry.sets.map((set, at) => (at === place ? { ...set, ...change } : set)),
  })),
});
const ticked = (workout: LocalWorkout, place: number) =>
  changed(workout, place, { completed_at: NOW });

/** Puts the backup back as the README tells it. */
async function startFrom(backup: string, databaseFile: string, running: RunningServer) {
  await stop(running);
  for (const end of ['-wal', '-shm']) rmSync(databaseFile + end, { force: true });
  copyFileSync(backup, databaseFile);
  return start({ databaseFile });
}

test('after the way back to a backup, phones that know later versions replace nothing unseen', async () => {
  const databaseFile = join(newFolder(), 'diary.sqlite');
  const backup = join(newFolder(), 'monday.sqlite');
  let server = await start({ databaseFile });
  const anna: Person = await register(server.url, 'anna');
  const path = `/profiles/${anna.diary}/photo`;
  const photo = async () =>
    (await ask<{ photo_version: number }>(server.url, 'PUT', path, formWith(PNG), anna.token)).body;
  const put = async (id: string, body: object) =>
    (await ask<Answer>(server.url, 'PUT', `/workouts/${id}`, body, anna.token)).body;
  const send = (phone_id: string, workout: LocalWorkout) =>
    put(workout.id, { phone_id, ...toPayload(workout) });

  const body = workoutBody(anna.diary, 'in_progress', NOW, [
    [1, 1],
    [2, 2],
    [3, 3],
  ]);
  for (const set of body.exercises[0]?.sets ?? []) set.completed_at = null;
  const old = fromServer(await put('known', body));
  backUp(databaseFile, backup);
  const phone = fromServer(await send('phone', ticked(old, 0)));
  const later = fromServer(await put('later', body));
  const { photo_version } = await photo();

  server = await startFrom(backup, databaseFile, server);

  // The tablet sends first. If versions simply went on from the backup, its change would get the number
  // that the phone already knows.
  const before = await ask<Answer>(server.url, 'GET', '/workouts/known', undefined, anna.token);
  await send('tablet', ticked(fromServer(before.body), 1));
  const refused = await send('phone', ticked(phone, 2));
  // The phone learns that its own version is lost, and so it takes nothing for somebody's deed.
  expect(refused.detail).toMatchObject({ code: 'version_conflict', forgotten: true });
  const askWith = async (version: number) =>
    (
      await ask<Answer>(
        server.url,
        'GET',
        `/workouts/known?base_version=${version}`,
        undefined,
        anna.token,
      )
    ).body.forgotten;
  expect([await askWith(old.version ?? 0), await askWith(phone.version ?? 0)]).toEqual([
    undefined,
    true,
  ]);
  expect(await askWith(before.body.version ?? 0)).toBeUndefined();
  const theirs = refused.detail?.workout as WorkoutDetail;
  expect(done(theirs)).toEqual([false, true, false]);
  expect(done(await send('phone', rebaseOnServer(ticked(phone, 2), theirs)))).toEqual([
    true,
    true,
    true,
  ]);
  // Both devices have this workout, which the backup doesn't know.
  expect(done(await send('tablet', ticked(later, 0)))).toEqual([true, false, false]);
  const next = { ...ticked(later, 1), version: (later.version ?? 0) + 1 };
  expect((await send('phone', next)).detail?.code).toBe('version_conflict');
  expect((await photo()).photo_version).toBeGreaterThan(photo_version);

  // Only the first start after a restore raises the versions.
  const { version } = await put('known', body);
  await stop(server);
  server = await start({ databaseFile });
  expect((await put('known', body)).version).toBe((version ?? 0) + 1);
});

test('a phone without a signal since before the backup takes back no later correction', async () => {
  const databaseFile = join(newFolder(), 'diary.sqlite');
  const backup = join(newFolder(), 'monday.sqlite');
  let server = await start({ databaseFile });
  const anna = await register(server.url, 'anna');
  const put = async (phone_id: string, body: object) =>
    (await ask<Answer>(server.url, 'PUT', '/workouts/done', { phone_id, ...body }, anna.token))
      .body;
  const weigh = (phone: string, workout: LocalWorkout, place: number, actual_weight_kg: number) =>
    put(phone, toPayload(changed(workout, place, { actual_weight_kg })));

  const body = workoutBody(anna.diary, 'done', NOW, [
    [50, 5],
    [50, 5],
  ]);
  const first = fromServer(await put('phone', body));
  const seen = fromServer(await weigh('tablet', first, 0, 60));
  backUp(databaseFile, backup);
  server = await startFrom(backup, databaseFile, server);

  const restored = await ask<Answer>(server.url, 'GET', '/workouts/done', undefined, anna.token);
  await weigh('tablet', fromServer(restored.body), 0, 70);
  const late = changed(seen, 1, { actual_weight_kg: 55 });
  const { workout, yours } = (await put('phone', toPayload(late))).detail as WorkoutConflict;
  const merged = rebaseOnServer(yours ? basedOn(asMergeBase(yours), late) : late, workout);
  expect(merged.exercises[0]?.sets.map(set => set.actual_weight_kg)).toEqual([70, 55]);
});

/** What a killed server would leave of its database. */
function killed(running: string): string {
  const databaseFile = join(newFolder(), 'diary.sqlite');
  for (const end of ['', '-wal']) copyFileSync(running + end, databaseFile + end);
  return databaseFile;
}

test('a backup that is put back after a crash is opened only without what the crash has left', async () => {
  const running = join(newFolder(), 'diary.sqlite');
  const backup = join(newFolder(), 'monday.sqlite');
  const first = await start({ databaseFile: running });
  const anna = await register(first.url, 'anna');
  const body = workoutBody(anna.diary, 'done', NOW);
  backUp(running, backup);
  await ask(first.url, 'PUT', '/workouts/lost', body, anna.token);

  const expectRefusal = async (databaseFile: string) => {
    copyFileSync(backup, databaseFile);
    const left = `${databaseFile}-wal was left`;
    await expect(createServer({ databaseFile })).rejects.toThrow(left);
    await expect(createServer({ databaseFile, demo: true })).rejects.toThrow(left);
    const link = join(newFolder(), 'link.sqlite');
    symlinkSync(databaseFile, link);
    expect(() => backUp(link, `${link}.copy`)).toThrow(left);
    expect(readFileSync(databaseFile)).toEqual(readFileSync(backup));
    rmSync(`${databaseFile}-wal`);
  };
  const databaseFile = killed(running);
  await expectRefusal(databaseFile);
  const second = await start({ databaseFile });
  expect((await ask(second.url, 'PUT', '/workouts/kept', body, anna.token)).status).toBe(200);

  // The backup's own changes lie beside it now, and they count.
  const again = killed(databaseFile);
  const third = await start({ databaseFile: again });
  const statusOf = async (id: string) =>
    (await ask(third.url, 'GET', `/workouts/${id}`, undefined, anna.token)).status;
  expect([await statusOf('kept'), await statusOf('lost')]).toEqual([200, 404]);
  await expectRefusal(killed(again));

  // Saving the database of a stopped server leaves a file beside it too, but an empty one.
  await stop(third);
  backUp(again, `${again}.copy`);
  copyFileSync(backup, again);
  await start({ databaseFile: again });
});

test('a backup that fails names the right file and leaves nothing behind', async () => {
  const folder = newFolder();
  const databaseFile = join(folder, 'diary.sqlite');
  await start({ databaseFile });
  const missing = join(folder, 'missing');
  expect(() => backUp(databaseFile, join(missing, 'a'))).toThrow(`There is no folder ${missing}`);
  backUp(databaseFile, join(folder, 'a'));
  expect(() => backUp(databaseFile, join(folder, 'a'))).toThrow('exists already');
  expect(readdirSync(folder).filter(name => name.startsWith('a'))).toEqual(['a']);
});
