import {
  estimateOneRm,
  formatClock,
  guessIntensity,
  isNewRecord,
  parseDuration,
  parseNumber,
  restPhase,
} from '@/training-data/trainingMath';

test.each([
  [100, 5, 116.67],
  [60, 10, 80],
  [100, 1, 100],
  [0, 5, null],
  [100, 0, null],
  [-20, 5, null],
])('%s kg × %s speaks for a maximum of %s', (weight, reps, oneRm) => {
  expect(estimateOneRm(weight, reps)).toBe(oneRm);
});

test.each([
  [75, 3, 100, 'medium'],
  [76, 20, 100, 'heavy'],
  [59, 20, 100, 'light'],
  [74.6, 1, 100, 'medium'],
  [null, 15, null, 'light'],
  [null, 7, null, 'medium'],
  [null, 6, null, 'heavy'],
  [0, 8, 100, 'medium'],
  [80, 0, null, null],
])(
  '%s kg × %s of a maximum of %s is %s: the load decides before the reps',
  (kg, reps, rm, level) => {
    expect(guessIntensity(kg, reps, rm)).toBe(level);
  },
);

test.each([
  [100.9, 100, false],
  [101, 100, true],
  [40.5, 40, true],
  [40.4, 40, false],
  [0.5, 0, true],
  [50, null, false],
  [null, 40, false],
])('%s kg against a bar of %s: record %s', (candidate, bar, record) => {
  expect(isNewRecord(candidate, bar)).toBe(record);
});

test('a rest is in its window from the first to the last second of it', () => {
  expect([59, 60, 120, 121].map(at => restPhase(at, 60, 120))).toEqual([
    'running',
    'window',
    'window',
    'over',
  ]);
});

test('clock texts have no leading zero of their own', () => {
  expect([-5, 65, 90.9, 3599, 3600, 3661].map(formatClock)).toEqual([
    '0:00',
    '1:05',
    '1:30',
    '59:59',
    '1:00:00',
    '1:01:01',
  ]);
});

test.each([
  ['2', 120],
  ['1,5', 90],
  ['1:30', 90],
  [':30', 30],
  ['1:', 60],
  ['1:00:00', 3600],
  ['  ', null],
  ['1:3x', null],
  ['1:1,5', null],
])('the duration "%s" is %s s', (text, seconds) => {
  expect(parseDuration(text)).toBe(seconds);
});

test.each([
  ['12,5', 12.5],
  [' 80 ', 80],
  ['-3', 0],
  ['1000,5', 1000],
  [',', null],
  ['1 000', null],
  ['', null],
])('the cell text "%s" is %s', (text, value) => {
  expect(parseNumber(text)).toBe(value);
});
