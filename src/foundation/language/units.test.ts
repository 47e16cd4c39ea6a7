import { NBSP } from '@/foundation/language/russian';
import {
  formatDistance,
  formatVolume,
  formatVolumeShort,
  formatWeight,
  KG_PER_LB,
  parseDistance,
  parseWeight,
  roughWeight,
  setUnitSystem,
  signedWeightText,
  snapWeight,
  stepDistance,
  stepWeight,
  weightRangeText,
  weightText,
} from '@/foundation/language/units';

const seen = (text: string) => text.replaceAll(NBSP, '_');

test.each([
  [weightText(82.5, 'metric'), '82,5_кг'],
  [weightText(82.5, 'imperial'), '181,9_lb'],
  [weightText(null, 'metric'), '—_кг'],
  [formatWeight(82.555, 'metric'), '82,56'],
  [roughWeight(61.3, 'metric'), '61,5'],
  [roughWeight(61.3, 'imperial'), '135'],
  [signedWeightText(2.46, 'metric'), '+2,5_кг'],
  [signedWeightText(-0.04, 'metric'), '0_кг'],
  [weightRangeText(60, 60, 'metric'), '60_кг'],
  [weightRangeText(60, 62.5, 'metric'), '60–62,5_кг'],
  [formatVolume(9999.4, 'metric'), '9_999_кг'],
  [formatVolume(10_049, 'metric'), '10_т'],
  [formatVolume(10_050, 'metric'), '10,1_т'],
  [formatVolume(5000, 'imperial'), '11_000_lb'],
  [formatVolume(4500, 'imperial'), '9_921_lb'],
  [formatVolumeShort(1234, 'metric'), '1,2_т'],
  [formatDistance(0, 'metric'), '—'],
  [formatDistance(999.6, 'metric'), '1_000_м'],
  [formatDistance(1250, 'metric'), '1,25_км'],
  [formatDistance(1250, 'imperial'), '0,78_mi'],
])('%s is written as %s', (text, expected) => {
  expect(seen(text)).toBe(expected);
});

test.each([
  ['82,5', 82.5, 37.42],
  [' 82.5 ', 82.5, 37.42],
  ['1e2', 100, 45.36],
  ['-5', 0, 0],
  ['20000', 1000, 1000],
  ['  ', null, null],
  ['8 0', null, null],
  ['1,2,3', null, null],
  ['0x10', null, null],
])('the typed weight "%s" is %s kg or, in pounds, %s kg', (text, metric, imperial) => {
  expect([parseWeight(text, 'metric'), parseWeight(text, 'imperial')]).toEqual([metric, imperial]);
});

test('steps move kilograms as they are and bring pounds onto their grid', () => {
  expect(stepWeight(61.3, 2.5, 1, 'metric')).toBe(63.8);
  expect(stepWeight(null, 2.5, 1, 'metric')).toBe(2.5);
  expect(stepWeight(1, 2.5, -1, 'metric')).toBe(0);
  expect(stepWeight(999, 5, 1, 'metric')).toBe(1000);
  expect(stepWeight(50, 5, 1, 'imperial')).toBe(52.16);
  expect(stepWeight(50, 5, -1, 'imperial')).toBe(49.9);
  expect(snapWeight(61.3, 2.5, 'metric')).toBe(62.5);
  expect(snapWeight(61.3, 2.5, 'imperial')).toBe(61.23);
  expect(stepDistance(1250, 1, 'metric')).toBe(1750);
  expect(stepDistance(1609.344, 1, 'imperial')).toBe(2414);
  expect(stepDistance(200, -1, 'metric')).toBe(0);
  expect(parseDistance('-3', 'metric')).toBe(0);
});

test('each press of "+" or "−" moves pounds by one step, whatever the step', () => {
  const stuck: string[] = [];
  for (let step = 0.25; step <= 110; step += 0.25) {
    let kg = 0;
    const walk = [1, -1].flatMap(direction =>
      Array.from({ length: 15 }, () => (kg = stepWeight(kg, step, direction, 'imperial'))),
    );
    const places = walk.map(weight => Math.round(weight / KG_PER_LB / step));
    const wanted = [1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12, 13, 14, 15];
    if (String(places) !== String([...wanted, ...wanted.toReversed().slice(1), 0])) {
      stuck.push(`${step}: ${String(places)}`);
    }
  }
  expect(stuck).toEqual([]);
});

test('what was typed in pounds is read back as typed, in the system set for the whole app', () => {
  setUnitSystem('imperial');
  for (let pounds = 0; pounds <= 2000; pounds += 2.5) {
    expect(formatWeight(parseWeight(String(pounds)))).toBe(String(pounds).replace('.', ','));
  }
  setUnitSystem('metric');
});
