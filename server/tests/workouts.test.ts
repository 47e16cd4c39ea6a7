import type {
  WorkoutDetail,
  WorkoutExerciseRecord,
  WorkoutListItem,
} from '@/training-data/workoutRecords';

import type { RunningServer } from '../createServer';
import { ask, idOf, type Person, register, start, workoutBody } from './world';

let server: RunningServer;
let anna: Person;
let coach: Person;
let now = 0;
const minutes = (count: number) => (now += count * 60_000);

const as = <Body = WorkoutDetail>(person: Person, method: string, path: string, body?: unknown) =>
  ask<Body>(server.url, method, path, body, person.token);

const send = (id: string, body: object, person = anna) =>
  as<WorkoutDetail & { detail?: { code: string; workout: WorkoutDetail } }>(
    person,
    'PUT',
    `/workouts/${id}`,
    body,
  );
const read = async (id: string) => (await as(anna, 'GET', `/workouts/${id}`)).body;
const entry = (workout: WorkoutDetail, at = 0) => workout.exercises?.[at] as WorkoutExerciseRecord;

beforeEach(async () => {
  now = Date.parse('2026-03-11T12:00:00Z');
  server = await start({ now: () => new Date(now) });
  anna = await register(server.url, 'anna');
  coach = await register(server.url, 'coach');
  const invite = { expires_in_days: 14, relationship: 'coach', role: 'editor' };
  const path = `/profiles/${anna.diary}/invite-codes`;
  const { body } = await as<{ code: string }>(anna, 'POST', path, invite);
  await as(coach, 'POST', '/profile-invites/redeem', { code: body.code });
});

const at = () => new Date(now).toISOString();
const body = (status: string, more: object = {}, sets?: [number, number][], when = at()) =>
  workoutBody(anna.diary, status, when, sets, more);

describe('an upload', () => {
  test('raises the version and the time, and repeats do no harm', async () => {
    const first = await send('a', body('in_progress'));
    const repeated = await send('a', body('in_progress'));
    const next = await send('a', body('in_progress', { base_version: 2 }));
    expect([first, repeated, next].map(answer => answer.body.version)).toEqual([1, 2, 3]);
    const times = [first, repeated, next].map(answer => answer.body.updated_at);
    expect(times).toEqual([...new Set(times)].toSorted());
    const list = await as<{ items: WorkoutListItem[] }>(
      anna,
      'GET',
      `/workouts?profile_id=${anna.diary}`,
    );
    expect(list.body.items).toHaveLength(1);
    expect(list.body.items[0]?.updated_at).toBe(next.body.updated_at);
  });

  test('with an outdated version changes nothing and gets the stored workout', async () => {
    await send('a', body('in_progress', { title: 'Первая' }));
    await send('a', body('in_progress', { title: 'Вторая', base_version: 1 }));
    const late = await send('a', body('in_progress', { title: 'Опоздавшая', base_version: 1 }));
    expect(late.status).toBe(409);
    expect(late.body.detail).toEqual({ code: 'version_conflict', workout: await read('a') });
    expect((await read('a')).title).toBe('Вторая');
  });

  test('of a workout that was deleted elsewhere creates it again', async () => {
    await send('a', body('in_progress'));
    await as(anna, 'DELETE', '/workouts/a');
    const again = await send('a', body('in_progress', { base_version: 7 }));
    expect([again.status, again.body.version]).toEqual([200, 8]);
  });

  // [stored, sent, more, answered status, stored status after it]
  test.each([
    ['done', 'planned', {}, 409, 'done'],
    ['done', 'planned', { revert_to_plan: true }, 409, 'done'],
    ['done', 'in_progress', {}, 200, 'done'],
    ['in_progress', 'planned', {}, 200, 'in_progress'],
    ['in_progress', 'planned', { revert_to_plan: true }, 200, 'planned'],
    ['in_progress', 'done', {}, 200, 'done'],
    ['planned', 'in_progress', {}, 200, 'in_progress'],
  ])('%s, then %s %j: %i, %s', async (stored, sent, more, status, after) => {
    const first = (await send('a', body(stored))).body;
    const answer = await send('a', body(sent, { title: 'Новое', ...more }, [[50, 5]]));
    expect(answer.status).toBe(status);
    if (status === 409) expect(answer.body.detail?.code).toBe('workout_finished');
    const workout = await read('a');
    expect(workout.status).toBe(after);
    if (stored === 'done') expect(workout.finished_at).toBe(first.finished_at);
    if (after === 'planned') {
      expect([workout.started_at, workout.finished_at, workout.lead]).toEqual([null, null, null]);
      expect(entry(workout).sets?.map(set => set.completed_at)).toEqual([null]);
    }
  });

  test('keeps what it does not know and clears what makes no sense', async () => {
    const sent = body('done', { scheduled_on: '2026-02-30', note: 5, started_at: 'gestern' });
    const set = { ...sent.exercises[0]?.sets[0], mood: { good: true }, actual_rpe: 8, round: 'x' };
    const exercises = [
      {
        ...sent.exercises[0],
        exercise_id: 'unknown',
        intensity_level: 'brutal',
        sets: [
          { ...set, actual_reps: -3, is_record: true, completed_at: '2026-03-11T15:00:00+03:00' },
        ],
      },
    ];
    const { body: workout, status } = await send('a', { ...sent, exercises });
    expect(status).toBe(200);
    expect(workout).toMatchObject({ scheduled_on: null, note: null, started_at: null });
    expect(entry(workout)).toMatchObject({ exercise_id: 'unknown', intensity_level: null });
    expect(entry(workout).sets?.[0]).toMatchObject({
      mood: { good: true },
      actual_rpe: 8,
      round: null,
      actual_reps: null,
      is_record: false,
      completed_at: '2026-03-11T12:00:00.000Z',
    });
    expect(workout).toMatchObject({ exercise_count: 1, completed_sets: 1, computed_title: null });
  });

  test.each([
    ['no diary', { profile_id: undefined }],
    ['no status', { status: 'paused' }],
    ['no entries', { exercises: null }],
    ['an entry without an id', { exercises: [{ sets: [] }] }],
    ['a set without an id', { exercises: [{ id: 'e', sets: [{ id: 5 }] }] }],
  ])('with %s is refused', async (_, more) => {
    expect((await send('a', { ...body('done'), ...more })).status).toBe(422);
  });

  test('under an id of another diary is refused', async () => {
    await send('a', body('done'));
    const other = await send('a', { ...body('done'), profile_id: coach.diary }, coach);
    expect([other.status, other.body.detail]).toEqual([
      409,
      'Тренировка записана в другом дневнике',
    ]);
  });
});

describe('who records a workout', () => {
  test('others can neither delete it nor take it back for half an hour', async () => {
    await send('a', body('in_progress'));
    const tries = () =>
      Promise.all([
        as(coach, 'POST', '/workouts/a/revert-to-plan'),
        send('a', body('planned', { revert_to_plan: true }), coach),
        as(coach, 'DELETE', '/workouts/a'),
      ]);
    minutes(29);
    expect((await tries()).map(answer => answer.status)).toEqual([409, 409, 409]);
    minutes(2);
    expect((await as(coach, 'DELETE', '/workouts/a')).status).toBe(204);
  });

  test('the first sender stays the lead until another takes over', async () => {
    await send('a', body('in_progress'), coach);
    const lead = { coach: true, active: true, user_id: coach.id, last_at: at() };
    minutes(1);
    expect((await send('a', body('in_progress'))).body.lead).toEqual(lead);
    const taken = await as(anna, 'POST', '/workouts/a/lead');
    expect(taken.body.lead).toEqual({
      coach: false,
      active: true,
      user_id: anna.id,
      last_at: at(),
    });
    const done = await send('a', body('done'), coach);
    expect(done.body.lead).toMatchObject({ active: false, user_id: anna.id });
    expect((await as(anna, 'POST', '/workouts/a/lead')).status).toBe(409);
  });

  test('only he resumes it, on the same local day and with the newest version', async () => {
    now = Date.parse('2026-03-12T20:00:00Z');
    await send('a', body('done'));
    const resume = (person: Person, version: number, offset: number) =>
      as(person, 'POST', `/workouts/a/resume?base_version=${version}&utc_offset_minutes=${offset}`);
    minutes(90);
    expect((await resume(coach, 1, 0)).status).toBe(409);
    expect((await resume(anna, 2, 0)).status).toBe(409);
    minutes(180);
    // It ended at 21:00 and it is 00:30 in Greenwich: another day there, the same one in Moscow.
    expect((await resume(anna, 1, 0)).status).toBe(409);
    const resumed = await resume(anna, 1, 180);
    expect(resumed.body).toMatchObject({ status: 'in_progress', finished_at: null, version: 2 });
  });

  test('a plan belongs to the coach who made it, whoever changes it', async () => {
    await send('a', body('planned'), coach);
    const changed = await send('a', body('planned', { assigned_by_user_id: anna.id }));
    expect(changed.body.assigned_by_user_id).toBe(coach.id);
    const own = await send('b', body('planned', { assigned_by_user_id: coach.id }));
    expect(own.body.assigned_by_user_id).toBeNull();
  });

  test("the coach's note makes a conflict, so that the athlete's phone takes it over", async () => {
    await send('a', body('in_progress'));
    await as(coach, 'PUT', '/workouts/a/coach-note', { note: 'Спина ровно' });
    const late = await send('a', body('in_progress', { base_version: 1 }));
    expect(late.body.detail?.workout.coach_note).toBe('Спина ровно');
  });
});

describe('what is worked out', () => {
  const day = (date: string) => `2026-02-${date}T10:00:00.000Z`;
  const history = async (slug = 'barbell_bench_press') =>
    (
      await as<{ items: { one_rm_kg: number; source: string }[] }>(
        anna,
        'GET',
        `/profiles/${anna.diary}/one-rms/${idOf(slug)}`,
      )
    ).body.items.map(item => item.one_rm_kg);
  const type = (kg: number, recorded_at?: string) =>
    as<{ id: string }>(anna, 'POST', `/profiles/${anna.diary}/one-rms`, {
      exercise_id: idOf('barbell_bench_press'),
      one_rm_kg: kg,
      recorded_at,
    });
  const done = (id: string, when: string, ...sets: [number, number][]) =>
    send(id, body('done', {}, sets, when));

  test('sums count warm-ups in the volume only, and cardio apart', async () => {
    const sent = body('done', {}, [
      [40, 10],
      [100, 5],
    ]);
    const run = workoutBody(anna.diary, 'done', at(), [[0, 0]], {}, 'treadmill_run').exercises[0];
    Object.assign(sent.exercises[0]?.sets[0] ?? {}, { set_type: 'warmup' });
    Object.assign(run?.sets[0] ?? {}, { actual_duration_s: 600, actual_distance_m: 2000 });
    const workout = (await send('a', { ...sent, exercises: [...sent.exercises, run] })).body;
    expect(workout).toMatchObject({
      volume_kg: 900,
      completed_sets: 2,
      cardio_duration_s: 600,
      cardio_distance_m: 2000,
      computed_title: 'Грудь',
    });
    const sets = entry(workout).sets ?? [];
    expect(sets.map(set => set.estimated_one_rm_kg)).toEqual([null, 116.67]);
  });

  test('an easy day does not lower the maximum; after eight weeks it does', async () => {
    await done('a', '2026-01-01T10:00:00Z', [100, 1]);
    await done('b', '2026-01-08T10:00:00Z', [80, 1]);
    await done('c', '2026-01-15T10:00:00Z', [104, 1]);
    await done('d', '2026-03-10T10:00:00Z', [90, 1]);
    expect(await history()).toEqual([100, 104]);
    await done('e', '2026-03-12T12:00:00Z', [85, 1]);
    expect(await history()).toEqual([100, 104, 85]);
    await type(70, '2026-01-10T10:00:00Z');
    expect(await history()).toEqual([100, 70, 104, 85]);
    await as(anna, 'DELETE', '/workouts/c');
    expect(await history()).toEqual([100, 70, 90]);
    const { id } = (await type(95, '2026-01-11T00:00:00Z')).body;
    const path = `/profiles/${anna.diary}/one-rms/${idOf('barbell_bench_press')}`;
    expect((await as(anna, 'DELETE', `${path}/${id}`)).status).toBe(204);
    expect(await history()).toEqual([100, 70, 90]);
    const computed = await as(anna, 'DELETE', `${path}/a:${idOf('barbell_bench_press')}`);
    expect(computed.status).toBe(409);
  });

  test('a workout is measured against what came before it, and stays a record', async () => {
    await done('a', day('02'), [100, 1], [90, 1]);
    await done('b', day('04'), [100.5, 1], [101, 1]);
    const first = entry(await read('a'));
    expect(first).toMatchObject({ reference_one_rm_kg: null, previous_sets: [] });
    expect(first.sets?.map(set => set.is_record)).toEqual([true, false]);
    const second = entry(await read('b'));
    expect(second).toMatchObject({ reference_one_rm_kg: 100, record_one_rm_kg: 100 });
    expect(second.previous_sets?.map(set => [set.position, set.weight_kg])).toEqual([
      [1, 100],
      [2, 90],
    ]);
    expect(second.sets?.map(set => [set.is_best, set.is_record])).toEqual([
      [false, false],
      [true, true],
    ]);
    const plan = entry((await send('p', body('planned'))).body);
    expect(plan).toMatchObject({ reference_one_rm_kg: 101, target_reps_min: 8, recovery_days: 4 });
    expect(plan.previous_sets).toHaveLength(2);
  });

  test('a maximum typed in during a workout changes the plans, not the running workout', async () => {
    await done('a', day('02'), [100, 1]);
    await send('run', body('in_progress'));
    await send('plan', body('planned'));
    minutes(5);
    await type(150, '2026-03-01T10:00:00Z');
    expect(entry(await read('run')).reference_one_rm_kg).toBe(100);
    expect(entry(await read('plan')).reference_one_rm_kg).toBe(150);
  });

  test("what changes a workout's values gives it a new time, and nobody a conflict", async () => {
    await done('old', day('02'), [100, 1]);
    await done('middle', day('09'), [100, 1]);
    await done('late', day('16'), [100, 1]);
    await send('plan', body('planned'));
    await send('run', body('in_progress'));
    await send('legs', workoutBody(anna.diary, 'done', day('20'), [[90, 5]], {}, 'back_squat'));
    const ids = ['old', 'middle', 'late', 'plan', 'run', 'legs'];
    const times = async () =>
      (await Promise.all(ids.map(read))).map(w => [w.updated_at, w.version]);
    const renewed = async (change: () => Promise<unknown>) => {
      const before = await times();
      await change();
      const after = await times();
      return ids.filter((_, index) => after[index]?.[0] !== before[index]?.[0]);
    };
    expect(await renewed(() => done('middle', day('09'), [110, 1]))).toEqual([
      'middle',
      'late',
      'plan',
    ]);
    expect(await renewed(() => done('middle', day('01'), [110, 1]))).toEqual([
      'old',
      'middle',
      'late',
      'plan',
    ]);
    expect(await renewed(() => type(120, day('10')))).toEqual(['late', 'plan']);
    const path = `/profiles/${anna.diary}/intensity-settings/chest/medium`;
    expect(await renewed(() => as(anna, 'DELETE', path))).toEqual([
      'old',
      'middle',
      'late',
      'plan',
    ]);
    expect((await times()).map(([, version]) => version)).toEqual([1, 3, 1, 1, 1, 1]);
  });
});

test('a copy takes over what was done, without weights and notes', async () => {
  const sent = body('done', { title: 'Грудь', source_template_id: 'mass-push' }, [
    [100, 5],
    [100, 4],
  ]);
  Object.assign(sent.exercises[0] ?? {}, { superset_group: 1, note: 'личное' });
  Object.assign(sent.exercises[0]?.sets[1] ?? {}, { completed_at: null });
  const custom = await as<{ id: string }>(anna, 'POST', '/exercises', {
    profile_id: anna.diary,
    name: 'Моя тяга',
    kind: 'weight_reps',
    primary_muscle: 'lats',
    equipment: 'cable',
  });
  const pull = { ...sent.exercises[0], id: 'pull', exercise_id: custom.body.id };
  const open = { ...sent.exercises[0], id: 'open', sets: [] };
  await send('a', { ...sent, exercises: [...sent.exercises, pull, open] });

  const request = { profile_ids: [coach.diary, anna.diary], scheduled_on: '2026-04-01' };
  const refused = await as(anna, 'POST', '/workouts/a/copy', request);
  expect(refused.status).toBe(403);
  const copied = await as<{ items: { workout_id: string }[] }>(
    coach,
    'POST',
    '/workouts/a/copy',
    request,
  );
  const [own, athletes] = await Promise.all(
    copied.body.items.map(
      async ({ workout_id }) => (await as(coach, 'GET', `/workouts/${workout_id}`)).body,
    ),
  );
  expect(athletes).toMatchObject({ assigned_by_user_id: coach.id, scheduled_on: '2026-04-01' });
  expect(own).toMatchObject({
    profile_id: coach.diary,
    status: 'planned',
    title: 'Грудь',
    source_template_id: 'mass-push',
    assigned_by_user_id: null,
  });
  expect(own?.exercises).toHaveLength(2);
  expect(own?.exercises?.[0]).toMatchObject({ superset_group: 1, note: null });
  expect(own?.exercises?.[0]?.sets).toHaveLength(1);
  expect(own?.exercises?.[0]?.sets?.[0]).toMatchObject({
    target_reps_max: 5,
    actual_reps: 5,
    target_weight_kg: null,
    completed_at: null,
  });
  const known = await as<{ items: { id: string; name: string }[] }>(
    coach,
    'GET',
    `/exercises?profile_id=${coach.diary}`,
  );
  const made = known.body.items.find(exercise => exercise.name === 'Моя тяга');
  expect(made?.id).not.toBe(custom.body.id);
  expect(own?.exercises?.[1]?.exercise_id).toBe(made?.id);
});
