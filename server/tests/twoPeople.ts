import type { WorkoutDetail, WorkoutExerciseRecord } from '@/records/workoutRecords';

import type { RunningServer } from '../createServer';
import { ask, type Person, register, start, workoutBody } from './world';

/** A test file that imports this has a fresh server for each test, with Anna and a coach who may write in her diary. */
export let server: RunningServer;
export let anna: Person;
export let coach: Person;

export const clock = {
  now: 0,
  set(instant: string) {
    clock.now = Date.parse(instant);
  },
  pass(minutes: number) {
    clock.now += minutes * 60_000;
  },
};
const HOUR = 60;
export const DAY_MINUTES = 24 * HOUR;

export const askAs = <Body = { detail?: string }>(
  person: Person,
  method: string,
  path: string,
  body?: unknown,
) => ask<Body>(server.url, method, path, body, person.token);

export const putWorkout = (id: string, body: object, person = anna) =>
  askAs<WorkoutDetail & { detail?: { code: string; workout: WorkoutDetail } }>(
    person,
    'PUT',
    `/workouts/${id}`,
    body,
  );
export const getWorkout = async (id: string) =>
  (await askAs<WorkoutDetail>(anna, 'GET', `/workouts/${id}`)).body;
export const firstEntry = (workout: WorkoutDetail) =>
  workout.exercises?.[0] as WorkoutExerciseRecord;

export const isoNow = () => new Date(clock.now).toISOString();
/** An upload into Anna's diary, by default of now. */
export const uploadBody = (
  status: string,
  more: object = {},
  sets?: [weight: number, reps: number][],
  when = isoNow(),
) => workoutBody(anna.diary, status, when, sets, more);

/** From then on the person may write in Anna's diary. */
export async function addCoach(person: Person) {
  const invitation = { expires_in_days: 14, relationship: 'coach', role: 'editor' };
  const path = `/profiles/${anna.diary}/invite-codes`;
  const { body } = await askAs<{ code: string }>(anna, 'POST', path, invitation);
  await askAs(person, 'POST', '/profile-invites/redeem', { code: body.code });
}

export async function registerAnnasCoach(name: string): Promise<Person> {
  const person = await register(server.url, name);
  await addCoach(person);
  return person;
}

beforeEach(async () => {
  clock.set('2026-03-11T12:00:00Z');
  server = await start({ now: () => new Date(clock.now) });
  anna = await register(server.url, 'anna');
  coach = await registerAnnasCoach('coach');
});
