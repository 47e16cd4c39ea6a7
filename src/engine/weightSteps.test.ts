import { mergeSteps, parseStep, parseStoredSteps, shownStep } from '@/engine/weightSteps';
import type { UnitSystem } from '@/foundation/language/units';

test.each<[string, UnitSystem, number | null]>([
  ['0,25', 'metric', 0.25],
  ['0,24', 'metric', null],
  ['50', 'metric', 50],
  ['50,01', 'metric', null],
  [' 2,5 ', 'imperial', 1.13],
  ['110', 'imperial', 49.9],
  ['110,25', 'imperial', null],
  ['0,5', 'imperial', null],
  ['', 'metric', null],
  ['0', 'metric', null],
  ['−1', 'metric', null],
  ['Infinity', 'metric', null],
])('a typed step "%s" (%s) is %s kg', (text, units, kg) => {
  expect(parseStep(text, units)).toBe(kg);
});

test('a step is shown in quarter pounds', () => {
  expect([1.13, 4.54, 2.5, 0.05].map(kg => shownStep(kg, 'imperial'))).toEqual([
    2.5, 10, 5.5, 0.25,
  ]);
  expect(shownStep(1.13, 'metric')).toBe(1.13);
});

test('a stored record keeps its sound steps and removals', () => {
  const record = parseStoredSteps('{"steps":{"a":2,"b":"x"},"pending":{"a":null,"c":5,"d":"x"}}');
  expect(record).toEqual({ steps: { a: 2 }, pending: { a: null, c: 5 } });
  expect(record && mergeSteps(record.steps, record.pending)).toEqual({ c: 5 });
  expect([parseStoredSteps('null'), parseStoredSteps('{'), parseStoredSteps(null)]).toEqual([
    null,
    null,
    null,
  ]);
});
