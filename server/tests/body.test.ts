import { anna, askAs, clock, coach, DAY_MINUTES } from './twoPeople';
import type { Person } from './world';

describe('body sizes', () => {
  interface Day {
    weight_kg: number | null;
    weight_by_coach: boolean;
    by_coach: boolean;
    girths: { point: string; cm: number; by_coach: boolean; updated_at: string }[];
  }
  const path = () => `/profiles/${anna.diary}/body-sizes/2026-03-10`;
  const put = async (person: Person, body: object) =>
    (await askAs<Day>(person, 'PUT', path(), body)).body;
  const list = async () =>
    (await askAs<{ items: Day[] }>(anna, 'GET', `/profiles/${anna.diary}/body-sizes`)).body.items;
  const waist = (cm: number | null) => ({ point: 'waist', side: 'none', cm });

  test('a value that stays equal keeps its author and its time', async () => {
    const first = await put(anna, { weight_kg: 60, girths: [waist(70)] });
    clock.pass(DAY_MINUTES);
    const second = await put(coach, {
      weight_kg: 60,
      girths: [waist(70), { point: 'hips', cm: 95 }],
    });
    expect(second).toMatchObject({ weight_by_coach: false, by_coach: true });
    expect(second.girths[0]).toEqual(first.girths[0]);
    expect(second.girths[1]).toMatchObject({ point: 'hips', by_coach: true });
  });

  test('a deleted day comes back around what it has got since then', async () => {
    await put(anna, { weight_kg: 60, girths: [waist(70)] });
    expect((await askAs(anna, 'DELETE', path())).status).toBe(204);
    expect((await askAs(anna, 'DELETE', path())).status).toBe(204);
    expect(await list()).toEqual([]);
    await put(anna, { weight_kg: 61 });
    await askAs(anna, 'POST', `${path()}/restore`);
    await askAs(anna, 'POST', `${path()}/restore`);
    expect(await list()).toMatchObject([{ weight_kg: 61, girths: [{ cm: 70 }] }]);
    expect(await put(anna, { weight_kg: null, girths: [waist(null)] })).toMatchObject({
      weight_kg: null,
      girths: [],
    });
    expect(await list()).toEqual([]);
  });

  test('a deletion takes what was seen, and undoing it brings all of that back', async () => {
    const seen = await put(anna, { weight_kg: 60, girths: [waist(70)] });
    clock.pass(DAY_MINUTES);
    const hips = { point: 'hips', side: 'none', cm: 95 };
    await put(coach, { girths: [waist(71), hips] });
    await askAs(anna, 'DELETE', path(), seen);
    await put(coach, { weight_kg: 60 });
    // Sent again, because the answer was lost.
    await askAs(anna, 'DELETE', path(), seen);
    expect(await list()).toMatchObject([{ weight_kg: 60, girths: [{ cm: 71 }, { cm: 95 }] }]);

    const rest = (await list())[0];
    await askAs(coach, 'DELETE', path(), rest);
    expect(await list()).toEqual([]);
    await askAs(coach, 'POST', `${path()}/restore`, rest);
    await askAs(coach, 'POST', `${path()}/restore`, rest);
    expect(await list()).toEqual([rest]);
  });

  test('what was typed before any list had come replaces only what stood there by then', async () => {
    await put(coach, { weight_kg: 60, girths: [waist(70)] });
    clock.pass(DAY_MINUTES);
    await put(coach, { girths: [waist(71)] });
    const late = { seen: { weight_kg: null, girths: [] }, age_ms: 3_600_000 };
    const day = await put(anna, { weight_kg: 62, girths: [waist(75)], ...late });
    expect(day).toMatchObject({ weight_kg: 62, girths: [{ cm: 71 }] });
  });

  test.each([
    ['last', [60, 30]],
    ['first', [30, 60]],
  ])('what was typed last counts, also when it arrives %s', async (_, ages) => {
    const seen = { weight_kg: null, girths: [] };
    for (const age of ages) {
      await put(age === 30 ? anna : coach, { weight_kg: 60 + age, seen, age_ms: age * 60_000 });
      clock.pass(1);
    }
    expect(await list()).toMatchObject([{ weight_kg: 90 }]);
  });

  test('of two deletions of a day, each can be undone', async () => {
    const deleted: Day[] = [];
    for (const body of [{ weight_kg: 60 }, { girths: [waist(70)] }]) {
      deleted.push(await put(anna, body));
      await askAs(anna, 'DELETE', path(), deleted.at(-1));
    }
    for (const day of deleted) await askAs(anna, 'POST', `${path()}/restore`, day);
    expect(await list()).toMatchObject([{ weight_kg: 60, girths: [{ cm: 70 }] }]);
  });
});

test('a typed measurement that is sent again stays one', async () => {
  const type = async (more: object) => {
    const segment = { body_part: 'trunk', segment_type: 'fat', value_kg: 9.5 };
    const body = { profile_id: anna.diary, measured_on: '2026-03-10', segments: [segment] };
    const sent = { ...body, weight_kg: 60.5, ...more };
    return (await askAs<{ measurement_id: string }>(anna, 'POST', '/measurements/manual', sent))
      .body.measurement_id;
  };
  const first = await type({});
  expect(await type({})).toBe(first);
  const others = [{ measured_on: '2026-03-09' }, { weight_kg: 60 }, { segments: [] }];
  const ids = await Promise.all(others.map(type));
  expect(new Set([first, ...ids]).size).toBe(4);
  await askAs(anna, 'DELETE', `/measurements/${first}`);
  expect(await type({})).not.toBe(first);
});

const COMPOSITION = { weight_kg: 82, total_body_water_l: 40 };

test.each<[string, object[], number[], number[]]>([
  ['fills the gap', [], [80], [80]],
  ['is corrected', [], [80, 60], [60]],
  ['is taken back', [], [80, 0], []],
  ['gives way to what was measured', [COMPOSITION], [80, 60, 0], [82]],
])('the weight of the questionnaire %s', async (_, measured, answers, weights) => {
  const day = { profile_id: anna.diary, measured_on: '2026-02-01' };
  const add = (body: object) => askAs(anna, 'POST', '/measurements/manual', { ...day, ...body });
  for (const values of measured) await add(values);
  for (const kg of answers) await add({ weight_kg: kg || null, only_if_first: true });
  const path = `/measurements?profile_id=${anna.diary}`;
  const { items } = (await askAs<{ items: { weight_kg: number }[] }>(anna, 'GET', path)).body;
  expect(items.map(({ weight_kg }) => weight_kg)).toEqual(weights);
});
