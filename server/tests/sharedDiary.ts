import { join } from 'node:path';

import { addSetupToken } from '../account/accounts';
import { sampleExercises, type Role, ROLES, shareBody, sizes, type World } from './everyOperation';
import {
  ask,
  formWith,
  newFolder,
  alwaysNoon,
  type Person,
  PNG,
  register,
  start,
  stop,
  workoutBody,
} from './world';

/** One diary with everything in it, and five people who stand in different relations to it. */
export async function buildWorld(): Promise<World> {
  const file = join(newFolder(), 'world.sqlite');
  const server = await start({ databaseFile: file, now: alwaysNoon });
  const { url, db } = server;
  const as = <Body>(person: Person, method: string, path: string, body?: unknown) =>
    ask<Body>(url, method, path, body, person.token).then(answer => {
      if (answer.status >= 400)
        throw new Error(`${method} ${path}: ${JSON.stringify(answer.body)}`);
      return answer.body;
    });
  const invite = async (owner: Person, diary: string, relationship: string, role: string) => {
    const body = { expires_in_days: 14, relationship, role };
    return (await as<{ code: string }>(owner, 'POST', `/profiles/${diary}/invite-codes`, body))
      .code;
  };
  const people = {} as Record<Role, Person>;
  for (const role of ROLES) {
    people[role] = await register(url, role, { create_self_profile: role !== 'athlete' });
  }
  const { athlete, maker, editor, viewer, stranger } = people;
  const { id: diary } = await as<{ id: string }>(maker, 'POST', '/profiles', {
    display_name: 'Аня',
  });
  const selfCode = await invite(maker, diary, 'self', 'owner');
  await as(athlete, 'POST', '/profile-invites/redeem', { code: selfCode });
  for (const coach of [editor, viewer]) {
    const code = await invite(athlete, diary, 'coach', 'editor');
    await as(coach, 'POST', '/profile-invites/redeem', { code });
  }
  db.run(
    `UPDATE members SET role = 'viewer' WHERE user_id = ? AND profile_id = ?`,
    viewer.id,
    diary,
  );

  const now = alwaysNoon().toISOString();
  for (const role of ['athlete', 'maker', 'editor'] as const) {
    const person = people[role];
    await as(person, 'PUT', `/workouts/done ${role}`, workoutBody(diary, 'done', now));
    await as(person, 'PUT', `/workouts/running ${role}`, workoutBody(diary, 'in_progress', now));
    const set = { name: 'Набор', focus: null, exercises: sampleExercises };
    await as(person, 'PUT', `/templates/own ${role}?profile_id=${diary}`, set);
    if (role === 'athlete') continue;
    const issued = { source_template_id: `own ${role}`, note: null, exercises: sampleExercises };
    await as(person, 'PUT', `/coach/athletes/${diary}/templates/issued ${role}`, issued);
  }
  const exercise = {
    name: 'Тяга',
    kind: 'weight_reps',
    primary_muscle: 'lats',
    equipment: 'cable',
  };
  const world = { diary, ...people, file } as World;
  world.exercise = (
    await as<{ id: string }>(athlete, 'POST', '/exercises', { ...exercise, profile_id: diary })
  ).id;
  world.measurement = (
    await as<{ measurement_id: string }>(athlete, 'POST', '/measurements/manual', {
      profile_id: diary,
      measured_on: '2026-01-01',
    })
  ).measurement_id;
  world.maximum = (
    await as<{ id: string }>(athlete, 'POST', `/profiles/${diary}/one-rms`, {
      exercise_id: world.exercise,
      one_rm_kg: 80,
    })
  ).id;
  const day = `/profiles/${diary}/body-sizes/2026-01-05`;
  await as(athlete, 'PUT', day, sizes);
  await as(athlete, 'DELETE', day);
  await as(athlete, 'PUT', day, sizes);
  await as(athlete, 'PUT', `/profiles/${diary}/photo`, formWith(PNG));
  const pulse = { samples: [[1, 90]], phases: [], kcal: 5 };
  await as(athlete, 'PUT', '/workouts/done athlete/pulse', pulse);
  const preview = await as<{ snapshot_hash: string }>(
    athlete,
    'POST',
    '/shares/preview-source',
    shareBody(world),
  );
  world.hash = preview.snapshot_hash;
  const link = await as<{ id: string; token: string }>(athlete, 'POST', '/shares', {
    ...shareBody(world),
    snapshot_hash: world.hash,
  });
  world.share = link.id;
  world.token = link.token;
  world.setup = addSetupToken(db, athlete.email) ?? '';
  world.code = await invite(stranger, stranger.diary, 'coach', 'editor');
  await stop(server);
  return world;
}
