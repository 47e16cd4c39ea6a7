import { barLayout, dayX, HALF_DAY } from '@/progress/training/recovery/recoveryScale';
import { barSpoken, recoverySummary } from '@/progress/training/recovery/recoveryTexts';
import type { RecoveryRow } from '@/training-data/recovery';

/** A Wednesday. */
const NOW = new Date(2026, 0, 14, 14);

const row = (change: Partial<RecoveryRow>): RecoveryRow => ({
  muscle: 'lats',
  name: 'Широчайшие',
  level: 'heavy',
  date: new Date(2026, 0, 13, 10),
  need: 3,
  passed: 1,
  left: 2,
  carried: 0,
  stacked: [],
  sessions: [1],
  ...change,
});

test.each([
  [
    { sessions: [0], left: 2 },
    { start: dayX(-0.35), end: dayX(2), ready: dayX(2) },
  ],
  [
    { sessions: [9, 6, 3], left: 7 },
    { start: 0, ready: dayX(7), notches: [dayX(-3) - HALF_DAY], beyond: false },
  ],
  [
    { sessions: [1], left: 8 },
    { end: 1, ready: null, beyond: true },
  ],
])('the bar of %j', (change, expected) => {
  expect(barLayout(row(change))).toMatchObject(expected);
});

test.each([
  [{}, 'Широчайшие: отдыхает, тяжёлая, вчера; готова в пятницу'],
  [{ level: null, left: 1 }, 'Широчайшие: отдыхает, без интенсивности, вчера; готова завтра'],
  [
    { stacked: [null, 'light' as const], left: 7 },
    'Широчайшие: отдыхает, тяжёлая, вчера, ещё 2\u00A0тренировки до восстановления; готова больше чем через неделю',
  ],
])('a resting muscle is spoken in one sentence', (change, spoken) => {
  expect(barSpoken(row(change), NOW)).toBe(spoken);
});

test('the muscles are split into resting and ready ones', () => {
  const ready = row({ name: 'Грудь', left: 0 });
  const whole = row({ muscle: 'full_body', name: 'Всё тело', left: 0 });
  expect(recoverySummary([row({}), ready, whole])).toMatchObject({
    resting: [{ left: 2 }],
    readyLine: 'Готовы: грудь',
    figureLabel: 'На фигуре отдыхают: широчайшие',
  });
  expect(recoverySummary([ready, whole])).toMatchObject({
    readyLine: 'Готовы все: грудь, всё тело',
    figureLabel: 'Все мышцы готовы',
  });
});
