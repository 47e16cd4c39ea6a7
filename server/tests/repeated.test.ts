import type { BodySizesDay, HintsAnswer } from '@/records/operationTypes';
import type { TemplateRecord } from '@/records/templateTypes';

import { anna, askAs, clock, coach, DAY_MINUTES, server } from './twoPeople';
import { idOf } from './world';

const SQUAT = idOf('back_squat');
const set = (name: string) => ({
  name,
  focus: null,
  exercises: [{ exercise_id: SQUAT, sets: [{ target_reps_min: 5, target_reps_max: 5 }] }],
});
const weight = (weight_kg: number | null) => ({ weight_kg });
const diary = () => `/profiles/${anna.diary}`;
const own = () => `/templates/mine?profile_id=${anna.diary}`;
const repeated = (path: string, id: string) =>
  `${path}${path.includes('?') ? '&' : '?'}change_id=${id}`;

type Sent = [method: string, path: () => string, body?: object];

test.each<[string, Sent, Sent, object | string]>([
  [
    'a program that was changed back',
    ['PUT', () => `${diary()}/active-program`, { program: 'mine', seen: [null] }],
    ['PUT', () => `${diary()}/active-program`, { program: null }],
    { program: null },
  ],
  [
    'a weight step',
    ['PUT', () => `${diary()}/exercise-settings/${SQUAT}`, { weight_step_kg: 5 }],
    ['PUT', () => `${diary()}/exercise-settings/${SQUAT}`, { weight_step_kg: 2 }],
    { weight_step_kg: 2 },
  ],
  [
    'a note that was removed',
    ['PUT', () => `${diary()}/exercise-notes/${SQUAT}`, { note: 'Спина прямо', seen: [''] }],
    ['PUT', () => `${diary()}/exercise-notes/${SQUAT}`, { note: '' }],
    { note: '' },
  ],
  [
    'a weight that was deleted',
    ['PUT', () => `${diary()}/body-sizes/2026-03-01`, weight(60)],
    ['DELETE', () => `${diary()}/body-sizes/2026-03-01`],
    { weight_kg: null, girths: [] },
  ],
  [
    'an own set that got another name',
    ['PUT', own, { ...set('Б'), seen: [null] }],
    ['PUT', own, set('В')],
    { name: 'В' },
  ],
  ['an own set that was deleted', ['PUT', own, set('Г')], ['DELETE', own], ''],
  [
    'a hint that was forgotten',
    ['POST', () => '/me/hints', { shown: ['a'] }],
    ['POST', () => '/me/hints/reset', {}],
    { shown: [] },
  ],
  [
    'answers of the questionnaire',
    ['PUT', () => `${diary()}/training-preferences`, { goals: ['strength'] }],
    ['PUT', () => `${diary()}/training-preferences`, { goals: ['health'] }],
    { goals: ['health'] },
  ],
])('%s: sent again, it changes nothing', async (name, [method, path, body], theirs, present) => {
  const mine = repeated(path(), name);
  expect((await askAs(anna, method, mine, body)).status).toBe(200);
  await askAs(anna, theirs[0], theirs[1](), theirs[2]);
  const again = await askAs<object | string>(anna, method, mine, body);
  expect(again.status).toBe(present === '' ? 204 : 208);
  if (present === '') expect(again.body).toBe('');
  else expect(again.body).toMatchObject(present as object);
});

test('only what was taken counts, for its account and for 60 days', async () => {
  const path = repeated(`${diary()}/body-sizes/2026-03-02`, 'one');
  const put = async (by: typeof anna, kg: number) =>
    (await askAs<BodySizesDay>(by, 'PUT', path, weight(kg))).body.weight_kg;
  expect(await put(anna, -1)).toBeUndefined();
  expect(await put(anna, 61)).toBe(61);
  expect(await put(coach, 62)).toBe(62);
  expect(await put(anna, 63)).toBe(62);
  clock.pass(61 * DAY_MINUTES);
  await askAs(anna, 'POST', repeated('/me/hints', 'two'), { shown: [] });
  expect(await put(anna, 64)).toBe(64);
  const known = server.db.all('SELECT id FROM taken_changes WHERE user_id = ?', anna.id);
  expect(known).toHaveLength(2);
  expect((await askAs<HintsAnswer>(anna, 'GET', repeated('/me/hints', 'two'))).status).toBe(200);
});

test('a value that gave way to a newer one does so each time it is sent, and is not told as taken', async () => {
  const path = repeated(`${diary()}/body-sizes/2026-03-03`, 'late');
  const late = {
    ...weight(60),
    girths: null,
    seen: { weight_kg: null, girths: [] },
    age_ms: DAY_MINUTES,
  };
  await askAs(coach, 'PUT', `${diary()}/body-sizes/2026-03-03`, weight(61));
  for (let times = 2; times > 0; times -= 1) {
    const { status, body } = await askAs<BodySizesDay>(anna, 'PUT', path, late);
    expect([status, body.weight_kg]).toEqual([200, 61]);
    // Held up on its way, the same request looks as if its value were the newer one.
    clock.pass(1);
  }
});

test('a set that was changed since its user has seen it outlives his deletion', async () => {
  const { body: seen } = await askAs<TemplateRecord>(anna, 'PUT', own(), set('Мой набор'));
  await askAs(anna, 'PUT', own(), set('Низ'));
  const late = await askAs<TemplateRecord>(anna, 'DELETE', own(), { seen: [seen] });
  expect([late.status, late.body.name]).toEqual([200, 'Низ']);
  expect((await askAs(anna, 'DELETE', own(), { seen: [null, late.body] })).status).toBe(204);
  expect((await askAs(anna, 'DELETE', own())).status).toBe(404);
});
