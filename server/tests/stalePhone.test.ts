import type { TemplateRecord } from '@/records/templateTypes';
import { payloadOf } from '@/sets/templateRecords';

import { anna, askAs, coach } from './twoPeople';
import { idOf } from './world';

/** What a phone knows to be on the server goes along with each change, and only that is replaced. */

test('notes written on two phones stand one under the other', async () => {
  const exercise = `/profiles/${anna.diary}/exercise-notes/${idOf('pull_up')}`;
  const athlete = `/coach/athletes/${anna.diary}/note`;
  for (const path of [exercise, athlete]) {
    const write = async (note: string, ...seen: string[]) =>
      (await askAs<{ note: string | null }>(coach, 'PUT', path, { note, seen })).body.note;
    await write('Колено');
    expect(await write('Плечо')).toBe('Колено\nПлечо');
    expect(await write('Колено левое', 'Колено')).toBe('Колено левое\nПлечо');
    expect(await write('', 'Колено левое')).toBe('Плечо');
    // An older app says nothing of what it knows.
    const old = await askAs<{ note: string }>(coach, 'PUT', path, { note: 'Локти' });
    expect(old.body.note).toBe('Локти');
    // What is joined again and again would fill the store.
    const long = { note: 'а'.repeat(100_000), seen: [] };
    expect((await askAs(coach, 'PUT', path, long)).status).toBe(422);
  }
});

const line = (slug: string, reps: number) => ({
  exercise_id: idOf(slug),
  superset_group: null,
  intensity_level: null,
  note: null,
  sets: [
    {
      target_weight_kg: null,
      target_reps_min: reps,
      target_reps_max: reps,
      target_duration_s: null,
      target_distance_m: null,
    },
  ],
});
const [squats, rows, curls] = [line('back_squat', 5), line('pull_up', 8), line('push_up', 10)];

test('an own set keeps what was changed on another phone, and stays deleted', async () => {
  const path = `/templates/own?profile_id=${anna.diary}`;
  const put = async (name: string, exercises: object[], seen: unknown[]) =>
    askAs<TemplateRecord & { detail?: string }>(anna, 'PUT', path, {
      name,
      focus: null,
      exercises,
      seen,
    });
  const old = payloadOf((await put('Верх', [squats, rows], [null])).body);
  await put('Верх и руки', [line('back_squat', 6), rows, curls], [old]);
  const { body } = await put('Верх', [squats, line('pull_up', 9)], [old]);
  expect(payloadOf(body)).toMatchObject({
    name: 'Верх и руки',
    focus: 'квадрицепсы, широчайшие, грудь',
    exercises: [line('back_squat', 6), line('pull_up', 9), curls],
  });

  await askAs(anna, 'DELETE', path);
  const refused = await put('Верх', [squats], [old]);
  expect([refused.status, refused.body.detail]).toEqual([404, 'Template not found']);
  expect((await put('Верх', [squats, rows], [old, null])).body.name).toBe('Верх и руки');
});

test('an issued set is saved only onto the one that the coach has read', async () => {
  const path = `/coach/athletes/${anna.diary}/templates/issued`;
  const put = (exercises: object[], ...seen: object[]) => {
    const body = { source_template_id: 'mass-push', note: null, exercises, seen };
    return askAs<TemplateRecord & { detail?: string }>(coach, 'PUT', path, body);
  };
  const statuses = async (...answers: ReturnType<typeof put>[]) =>
    (await Promise.all(answers)).map(({ status }) => status);
  const first = { note: null, exercises: payloadOf((await put([squats, rows])).body).exercises };
  const heavier = [line('back_squat', 6), rows];
  expect((await put(heavier, first)).status).toBe(200);
  // The answer was lost, so it is sent again.
  expect((await put(heavier, first)).status).toBe(200);
  expect((await put([squats, line('pull_up', 9)], first)).body.detail).toBe(
    'Набор уже изменён на другом устройстве',
  );
  await askAs(coach, 'DELETE', path);
  expect(await statuses(put(heavier, first), put(heavier))).toEqual([409, 409]);
});
