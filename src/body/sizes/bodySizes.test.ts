import { waistHeightRatio, waistHipRatio } from '@/body/sizes/bodyRatios';
import { parseCm, sideLabel, slotKey, slotLabel, slotsOf } from '@/body/sizes/girthSlots';
import { checkFields } from '@/body/sizes/sheet/checkFields';
import {
  ALL_SLOTS,
  fieldsForDay,
  storedValueNote,
  visibleFields,
  applyTypedTexts,
  typedTextsAfterInput,
} from '@/body/sizes/sheet/fieldsForDay';
import { applyPatch, patchFrom, refusedStatus, withOps } from '@/body/sizes/sizeDays';
import { rowsByOrigin, sizeRows } from '@/body/sizes/sizeRows';
import { sizeChange, sizeDirection, weightComparison, weightSeries } from '@/body/sizes/sizeSeries';
import { valuesText } from '@/body/sizes/sizeTexts';
import { plainSpaces } from '@/foundation/language/russian';
import { setUnitSystem } from '@/foundation/language/units';
import type { Measurement } from '@/records/accountRecords';
import type { BodySizesDay, GirthEntry } from '@/records/operationTypes';

const DAY = '2026-03-10';
// The texts leave out the present year.
jest.useFakeTimers({ now: new Date(DAY) });

function dayOf(
  measured_on: string,
  weight_kg: number | null,
  girths: GirthEntry[] = [],
  byCoach = false,
): BodySizesDay {
  return { measured_on, weight_kg, weight_by_coach: byCoach, girths, by_coach: byCoach };
}
const girth = (key: string, cm: number, by_coach = false): GirthEntry => {
  const [point = '', side = 'none'] = key.split(':');
  return { point, side: side as GirthEntry['side'], cm, by_coach };
};
const report = (measured_on: string, weight_kg: number, body_fat_percent: number | null) =>
  ({ id: `m${measured_on}`, measured_on, weight_kg, body_fat_percent }) as Measurement;

afterEach(() => setUnitSystem('metric'));

test('a patch marks only what it changes as the coach’s, and an emptied day is gone', () => {
  const day = dayOf(DAY, 80, [girth('thigh:left', 55), girth('thigh:right', 56)]);
  const patch = { weight_kg: 80, girths: [{ point: 'thigh', side: 'left', cm: 54 }] } as const;
  const changed = applyPatch(day, DAY, { ...patch, girths: [...patch.girths] }, true);
  expect(changed).toMatchObject({ weight_kg: 80, weight_by_coach: false, by_coach: true });
  expect(changed?.girths.map(({ cm, by_coach }) => [cm, by_coach])).toEqual([
    [54, true],
    [56, false],
  ]);
  expect(applyPatch(dayOf(DAY, 80), DAY, { weight_kg: null }, false)).toBeNull();
});

test('a day that comes back keeps what it has got meanwhile', () => {
  const taken = dayOf(DAY, 80, [girth('waist', 90)]);
  const op = { id: '1', at: 0, date: DAY };
  const shown = withOps(
    [taken],
    [
      { ...op, kind: 'delete', taken },
      { ...op, kind: 'put', patch: { weight_kg: 81 }, byCoach: false },
      { ...op, kind: 'restore', day: taken },
    ],
  );
  expect(shown.map(valuesText).map(plainSpaces)).toEqual(['81 кг · Талия 90 см']);
});

test.each([
  [80.504, null],
  [80.6, { weight_kg: 80.6 }],
  [null, { weight_kg: null }],
  [undefined, null],
])('a weight of %s beside the stored 80.5 gives the patch %j', (weight, patch) => {
  expect(patchFrom(dayOf(DAY, 80.5), weight, {}, ALL_SLOTS)).toEqual(patch);
});

test.each([
  [' 55,55 ', 55.6],
  ['10', 10],
  ['9,99', Number.NaN],
  ['250,04', Number.NaN],
  ['abc', Number.NaN],
  ['  ', null],
])('a girth typed as "%s" is %s', (text, cm) => expect(parseCm(text)).toBe(cm));

test('sides are named by the gender of the place', () => {
  expect(slotsOf(['thigh', 'calf', 'arm', 'neck', 'tail'], true).map(slotLabel)).toEqual([
    'Правое бедро',
    'Левое бедро',
    'Правая голень',
    'Левая голень',
    'Правый бицепс',
    'Левый бицепс',
    'Шея',
  ]);
  expect(slotsOf(['thigh'], false).map(slotKey)).toEqual(['thigh:right']);
  expect([sideLabel('left', true, 'calf'), sideLabel('none')]).toEqual(['лев.', '']);
});

test('a typed weight counts more than the report’s of that day, and a report more than a mere weight', () => {
  const reports = [
    report('2026-03-08', 77, null),
    report('2026-03-08', 78, null),
    report('2026-03-09', 79, null),
    report(DAY, 70, null),
    report(DAY, 81, 20),
    report(DAY, 82, 20),
    report(DAY, 83, null),
  ];
  const series = weightSeries([dayOf('2026-03-09', 80)], reports);
  expect(series.map(({ v, source }) => [v, source])).toEqual([
    [77, 'scale'],
    [80, 'sizes'],
    [81, 'inbody'],
  ]);
});

test('weeks are compared once there is enough to compare', () => {
  const weights = (...days: [number, number][]) =>
    days.map(([day, v]) => ({ date: `2026-03-${10 + day}`, v, byCoach: false }));
  expect(weightComparison(weights([0, 80]))).toBeNull();
  expect(weightComparison(weights([0, 80], [13, 79], [14, 78]))).toMatchObject({ weekly: false });
  expect(weightComparison(weights([0, 90], [3, 81], [4, 79], [14, 78], [16, 77]))).toEqual({
    now: 77.5,
    before: 80,
    weekly: true,
  });
});

test.each([
  ['fat_loss', 'waist', 88.8, 90, 1, '✓ −1,2 см', 'меньше на 1,2 см, к цели'],
  ['muscle', 'arm', 35, 35.5, 0.5, '−0,5 см', 'меньше на 0,5 см, от цели'],
  ['strength', 'waist', 88.8, 90, 1, '−1,2 см', 'меньше на 1,2 см'],
  ['muscle', 'neck', 40.49, 40, 0.5, '±0 см', 'без изменений'],
])('goal %s: %s of %s after %s', (goal, point, now, before, threshold, text, spoken) => {
  const change = sizeChange(now, before, 'см', sizeDirection(goal, point), threshold);
  expect([plainSpaces(change.text), change.spoken]).toEqual([text, spoken]);
});

test('ratios take the latest day that tells them', () => {
  const days = [
    dayOf('2026-03-01', null, [girth('waist', 90), girth('hips', 95)]),
    dayOf('2026-03-02', null, [girth('waist', 80)]),
  ];
  expect(waistHipRatio(days, 'male')).toMatchObject({ value: 0.95, limit: 0.9, over: true });
  expect(waistHipRatio(days, null)).toMatchObject({ limit: null, over: false });
  // 0.504 is written as 0.5, which is not above the norm.
  expect(waistHeightRatio(days, 158.6)).toMatchObject({ value: 0.5, over: false });
  expect(waistHeightRatio(days, 99)).toBeNull();
});

test('the card tells who measured, from where, and whether it leads to the goal', () => {
  const days = [
    dayOf('2026-03-01', 80, [girth('thigh:right', 55)], true),
    dayOf('2026-03-02', 79, [girth('thigh:right', 54), girth('calf:right', 36)]),
  ];
  const rows = (weights: BodySizesDay[], reports: Measurement[]) =>
    sizeRows(weights, weightSeries(weights, reports), 'fat_loss', false).map(row =>
      plainSpaces(row.spoken),
    );
  expect(rows(days, [])).toEqual([
    'Вес: 79 кг, меньше на 1 кг, 2 марта мерил другой человек',
    'Бедро, правое: 54 см, меньше на 1 см, 2 марта',
    'Голень, правая: 36 см, первый раз, 2 марта',
  ]);
  expect(rows([], [report('2026-03-03', 78, 20)])).toEqual([
    'Вес из InBody: 78 кг, первый раз, 3 марта',
  ]);
});

test('what several values have in common is written once', () => {
  const days = [
    dayOf('2026-03-01', 80, [girth('waist', 80), girth('hips', 95), girth('neck', 38)]),
    dayOf('2026-03-02', 79, [girth('waist', 80, true), girth('hips', 95, true)]),
  ];
  const groups = rowsByOrigin(sizeRows(days, weightSeries(days, []), null, false));
  expect(
    groups.map(group => [plainSpaces(group[0]?.origin ?? ''), ...group.map(({ label }) => label)]),
  ).toEqual([
    ['2 мар', 'Вес'],
    ['1 мар', 'Шея'],
    ['2 мар · внёс тренер · мерил другой человек', 'Талия', 'Ягодицы'],
  ]);
});

describe('the sheet', () => {
  const days = [dayOf('2026-03-01', 80, [girth('thigh:left', 55, true)]), dayOf(DAY, 80.5)];
  const fields = (typed: Record<string, string>) =>
    applyTypedTexts(fieldsForDay(days, [], DAY), typed);

  test.each([
    ['weight', '19,99', 'Вес · от 20 кг до 400 кг'],
    ['weight', '1e2', 'Вес · от 20 кг до 400 кг'],
    ['thigh:left', '9,9', 'Левое бедро · от 10 до 250 см'],
  ])('refuses %s %s', (key, text, message) => {
    expect(checkFields(fields({ [key]: text }))).toMatchObject({
      wrong: { key, text: expect.stringMatching(message.replaceAll(' ', '\\s')) },
    });
  });

  test('asks about every value that may be a slip', () => {
    const checked = checkFields(fields({ weight: '86', 'thigh:left': '70', waist: '' }));
    expect(checked.jumps?.map(({ text }) => plainSpaces(text))).toEqual([
      'Вес · было 80 за 1 мар, стало 86',
      'Левое бедро · было 55 за 1 мар, стало 70',
    ]);
  });

  test('takes pounds as pounds', () => {
    setUnitSystem('imperial');
    expect(checkFields(fields({ weight: '180' }))).toMatchObject({ weight: 81.65 });
  });

  test('shows the chosen side, and the other one where something stands', () => {
    const choice = { all: false, bothSides: false, sides: {} };
    const keys = (typed: Record<string, string>) =>
      visibleFields(fields(typed), days, choice).map(({ key }) => key);
    expect(keys({})).toEqual(['weight', 'waist', 'hips', 'thigh:right']);
    expect(keys({ 'arm:left': '30' })).toContain('arm:left');
  });

  test('forgets a text that was typed back, so that it replaces nothing newer later', () => {
    const typed = typedTextsAfterInput(
      { waist: '90', weight: '81' },
      fieldsForDay(days, [], DAY),
      'weight',
      '80,5',
    );
    expect(typed).toEqual({ waist: '90' });
    const corrected = [dayOf(DAY, 82)];
    expect(checkFields(applyTypedTexts(fieldsForDay(corrected, [], DAY), typed))).toMatchObject({
      weight: undefined,
      girths: { waist: 90 },
    });
  });

  test('says what becomes of the stored value', () => {
    const fate = (text: string) => storedValueNote(fields({ weight: text })[0] as never, 'вы');
    expect(['80,5', '81', ''].map(fate)).toEqual([
      'Записано · вы · 80,5',
      'Заменит значение · вы · 80,5',
      'Удалит значение · вы · 80,5',
    ]);
  });
});

test('only a real refusal drops an edit', () => {
  const refusals = [399, 400, 401, 403, 404, 408, 409, 422, 429, 500].filter(refusedStatus);
  expect(refusals).toEqual([400, 403, 404, 409, 422]);
});
