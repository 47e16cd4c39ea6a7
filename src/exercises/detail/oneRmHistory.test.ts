import {
  noChartText,
  maxRemovalNote,
  tilesOf,
  STRENGTH_WINDOW_TEXT,
} from '@/exercises/detail/detailTexts';
import {
  currentMax,
  exerciseState,
  historyRows,
  maxAfterRemoval,
  maxPoints,
} from '@/exercises/detail/oneRmHistory';
import { ticks } from '@/exercises/detail/oneRmScale';
import { NBSP, TIMES_SIGN } from '@/foundation/language/russian';
import type { OneRmEntry } from '@/records/workoutRecords';
import type { ExerciseSession } from '@/training-data/strength';

jest.useFakeTimers({ now: new Date(2025, 0, 3) });

const SINCE = new Date(2024, 2, 1);
const march = (day: number) => new Date(2024, 2, day, 12);

function session(day: number, best: number, record = false): ExerciseSession {
  const bestSet = { weight: best - day, reps: day, e1rm: best, record, best: true };
  return { workoutId: `${day}`, date: march(day), sets: [bestSet], best, bestSet, record };
}

const entry = (at: Date, kg: number, source = 'workout'): OneRmEntry => ({
  id: `${kg}`,
  recorded_at: at.toISOString(),
  one_rm_kg: kg,
  source,
});
const old = (kg: number, source?: string) => entry(new Date(SINCE.getTime() - 1), kg, source);

test.each<[string, ExerciseSession[], OneRmEntry[] | undefined, string[]]>([
  ['the first of equal bests', [session(2, 100), session(3, 105), session(4, 105)], [], ['w3']],
  ['none when an older value is higher', [session(2, 100), session(3, 105)], [old(110)], []],
  ['none when an older value is equalled', [session(2, 100), session(3, 110)], [old(110)], []],
  ['a hand-written value', [session(2, 100)], [entry(march(5), 120, 'manual')], ['m120']],
  ['a lone workout only with a record set', [session(2, 100, true)], undefined, ['w2']],
  ['not a lone workout without one', [session(2, 100)], undefined, []],
  ['not a lone hand-written value', [], [entry(SINCE, 100, 'manual')], []],
])('the record is %s', (_, sessions, history, marked) => {
  const points = maxPoints(sessions, history, SINCE);
  expect(points.filter(point => point.record).map(point => point.key)).toEqual(marked);
});

test('what was written by hand before the window is a row, never a point', () => {
  const history = [old(90, 'manual'), entry(SINCE, 95, 'manual'), entry(march(2), 100)];
  const points = maxPoints([session(2, 100)], history, SINCE);
  expect(points.map(point => point.key)).toEqual(['m95', 'w2']);
  expect(historyRows(points, history, SINCE).map(row => row.key)).toEqual(['w2', 'm95', 'm90']);
});

test.each([
  [
    [session(2, 100)],
    [entry(march(2), 100)],
    'Для графика нужны две тренировки с этим упражнением.',
  ],
  [
    [session(2, 100)],
    [old(90), entry(march(2), 100)],
    `Для графика нужны две тренировки с этим упражнением за ${STRENGTH_WINDOW_TEXT}.`,
  ],
  [
    [],
    [entry(march(2), 100, 'manual')],
    'График появится после первой тренировки с этим упражнением.',
  ],
  [
    [],
    [old(90), entry(march(2), 100, 'manual')],
    'График появится после следующей тренировки с этим упражнением.',
  ],
])('a chart with one point: what was trained before is not forgotten (%#)', (...given) => {
  const [sessions, history, text] = given;
  const points = maxPoints(sessions, history, SINCE);
  const state = exerciseState(points, history, sessions);
  const facts = { state, points, history, loading: false, failed: false, isComputed: true };
  expect(noChartText(facts, false)).toBe(text);
});

test('who can only type a maximum in is promised nothing from workouts', () => {
  const typed = entry(march(2), 50, 'manual');
  const points = maxPoints([], [typed], SINCE);
  const facts = { points, history: [typed], loading: false, failed: false, isComputed: false };
  expect(noChartText({ ...facts, state: 'one' }, true)).not.toMatch(/появ/);
  expect(maxRemovalNote(typed, facts)).not.toMatch(/тренировк/);
});

test.each([
  [march(2), `2${NBSP}мар`],
  [new Date(2022, 11, 28), '2022'],
])('the tiles show a weight as it was entered, and no long date (%#)', (at, day) => {
  const tiles = tilesOf({ kg: 43.25, manual: false, at, set: null }, session(2, 43.25), null);
  expect(tiles).toMatchObject([
    { value: '43,3', sub: `расчётный · ${day}` },
    { value: `41,25${TIMES_SIGN}2` },
  ]);
});

test('the current maximum is the newest value with the set behind it', () => {
  const sessions = [session(2, 100), session(3, 90)];
  expect(currentMax([old(140, 'manual'), entry(march(3), 90.004)], sessions, 140)).toMatchObject({
    kg: 90.004,
    manual: false,
    set: { reps: 3 },
  });
  const afterMidnight = entry(new Date(2024, 2, 4, 0, 10), 90);
  expect(currentMax([afterMidnight], sessions, 90)?.at).toEqual(march(3));
  expect(currentMax([entry(march(3), 90.006)], sessions, 0)?.set).toBeNull();
  expect(currentMax(undefined, sessions, 100)).toMatchObject({ kg: 100, at: null, set: null });
  expect(currentMax([], [], 0)).toBeNull();
});

test('without its newest entry the maximum falls to the best that the server then finds', () => {
  const typed = entry(march(2), 120, 'manual');
  const after = (history: OneRmEntry[], sessions: ExerciseSession[]) =>
    maxAfterRemoval(typed, [...history, typed], sessions)?.kg;
  expect(after([], [session(1, 110)])).toBeUndefined();
  expect(after([old(90)], [session(3, 85)])).toBe(90);
  expect(after([old(90)], [session(3, 95), session(4, 92)])).toBe(95);
  expect(after([entry(new Date(2023, 11, 1), 99)], [session(3, 95)])).toBe(95);
  expect(after([entry(new Date(2024, 0, 10), 99)], [session(1, 97), session(10, 60)])).toBe(97);
});

test('a computed history without workouts in the window counts as old', () => {
  expect(exerciseState([], [entry(march(2), 100)], [])).toBe('old');
  expect(exerciseState([], undefined, [])).toBe('empty');
});

test.each([
  [100, 102.5, [103, 102, 101, 100]],
  [100, 100, [101, 100.5, 100]],
  [40, 700, [700, 40]],
])('the grid from %d to %d', (min, max, grid) => {
  expect(ticks(min, max)).toEqual(grid);
});
