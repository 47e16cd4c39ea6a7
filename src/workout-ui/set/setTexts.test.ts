import type { ExerciseKind, PreviousSet } from '@/records/workoutRecords';
import type { SetView } from '@/records/workoutTypes';
import { exerciseView } from '@/training-data/workout/exerciseView';
import { sampleEntry, sampleExercise, sampleSet } from '@/training-data/workout/workoutSamples';
import {
  currentSetPercent,
  doneMarks,
  scaleLabels,
  scaleSpoken,
} from '@/workout-ui/card/oneRmMarks';
import { cellSteps } from '@/workout-ui/set/cellSteps';
import {
  columnsFor,
  hintAnchors,
  machineLevelHeader,
  previousText,
} from '@/workout-ui/set/setColumns';
import { cellLabel, deltaText, rowSpoken, tickLabel } from '@/workout-ui/set/setRowTexts';
import type { SetColumn } from '@/workout-ui/set/setTable';
import { removesRow, startsSwipe } from '@/workout-ui/set/swipeRule';
import { setMenuA11yActions, setMenuItems, setMenuTitle } from '@/workout-ui/sheets/setMenu';

const plain = (text: string) => text.replaceAll('\u00A0', ' ');

function row(fields: Partial<SetView> & { set?: SetView['set'] } = {}): SetView {
  return {
    set: sampleSet('set', { actual_weight_kg: 60, actual_reps: 8 }),
    index: 1,
    workingNumber: 2,
    done: false,
    active: false,
    estimatedOneRm: null,
    progress: null,
    isBest: false,
    isRecord: false,
    previous: null,
    delta: null,
    ...fields,
  };
}

const last = (fields: Partial<PreviousSet>): PreviousSet => ({
  position: 1,
  weight_kg: null,
  reps: null,
  duration_s: null,
  distance_m: null,
  level: null,
  ...fields,
});

test.each<[ExerciseKind | undefined, Partial<PreviousSet> | null, string]>([
  ['weight_reps', { weight_kg: 60, reps: 8 }, '60 × 8'],
  [undefined, { reps: 8 }, '— × 8'],
  ['weight_reps', {}, '—'],
  ['weight_reps', null, '—'],
  ['bodyweight_reps', { reps: 12 }, '× 12'],
  ['distance_time', { duration_s: 90, distance_m: 4200 }, '1:30\n4,2 км'],
  ['time', { duration_s: 0 }, '—'],
])('the last time of %s, %j, is "%s"', (kind, previous, text) => {
  const columns = columnsFor({ exercise: kind && sampleExercise('x', kind) });
  expect(plain(previousText({ previous: previous && last(previous) }, columns))).toBe(text);
});

test('a hint points at the middle of the tick and of the weight', () => {
  expect(hintAnchors(['weight', 'reps'], 'phone')).toEqual({ check: -24, weight: -143 });
  expect(hintAnchors(['time', 'distance'], 'phone')).toEqual({ check: -24, weight: -79 });
});

test('a machine names its levels as far as there is room', () => {
  expect(['Наклон, %', 'Уровень', 'Сопротивление', null].map(machineLevelHeader)).toEqual([
    'Наклон',
    'Уровень',
    'Сопр.',
    '',
  ]);
});

test('what a screen reader says of a set', () => {
  const warmup = row({ set: sampleSet('w', { set_type: 'warmup' }), workingNumber: null });
  const badge = { label: 'А1', spoken: 'А1 Жим', round: 2 };
  const done = row({ done: true, progress: 1.2, isRecord: true });
  const columns = ['weight', 'reps'] as const;
  expect(plain(rowSpoken(row({ active: true }), null, columns))).toBe(
    'Подход 2: 60 кг × 8, текущий',
  );
  expect(plain(rowSpoken(done, null, ['reps']))).toBe(
    'Подход 2: 8 повторов, выполнен, цель на 100%, рекорд',
  );
  const reps = (count: number) =>
    rowSpoken(row({ set: sampleSet('r', { actual_reps: count }) }), null, ['reps']);
  expect([1, 2, 11, 21].map(count => reps(count).split(/[:,] /)[1])).toEqual([
    '1 повтор',
    '2 повтора',
    '11 повторов',
    '21 повтор',
  ]);
  expect(rowSpoken(warmup, null, columns)).toBe('Разминочный подход, ещё не выполнен');
  expect(rowSpoken(warmup, badge, columns)).toBe('А1 Жим, круг 2, разминка, ещё не выполнен');
  expect(cellLabel('Вес', row(), null)).toBe('Вес подхода 2');
  expect(cellLabel('Вес', warmup, null)).toBe('Вес: разминочный подход');
  expect(tickLabel(done, null)).toBe('Отменить подход 2');
  expect(tickLabel(row(), badge)).toBe('Отметить выполненным: А1 Жим, круг 2');
  expect([2.5, -1, 0, 0.01].map(deltaText)).toEqual(['+2,5', '−1', '±0', '±0']);
});

test('the menu of a set offers what its state allows', () => {
  const actions = (...state: Parameters<typeof setMenuItems>) =>
    setMenuA11yActions(setMenuItems(...state)).map(action => action.name);
  const open = { done: false, canLog: false, finished: false };
  expect(actions(open)).toEqual(['warmup', 'remove']);
  expect(actions({ ...open, canLog: true, setType: 'warmup' })).toEqual([
    'tick',
    'working',
    'remove',
  ]);
  expect(actions({ ...open, done: true })).toEqual(['edit', 'untick', 'warmup', 'remove']);
  expect(actions({ ...open, done: true, finished: true })).toEqual(['warmup', 'remove']);
  expect(setMenuTitle({ n: 2, value: '60 × 8', label: 'А1' })).toBe('А1 · круг 2 · 60 × 8');
  expect(setMenuTitle({ n: null })).toBe('Разминочный подход');
});

test.each<
  [SetColumn, 'metric' | 'imperial', number | null, number | null, [string, number, number]]
>([
  ['weight', 'metric', 47, null, ['2,5 кг', 49.5, 44.5]],
  ['weight', 'imperial', 21.32, null, ['5 lb', 22.68, 20.41]],
  ['weight', 'metric', 10, 1.25, ['1,25 кг', 11.25, 8.75]],
  ['reps', 'metric', null, null, ['1 повтор', 1, 0]],
  ['time', 'metric', 90, null, ['1 минуту', 150, 30]],
  ['distance', 'metric', 1234, null, ['0,5 км', 1730, 730]],
])('a step of %s in %s units from %d', (kind, units, value, own, [label, up, down]) => {
  const steps = cellSteps(kind, units, own, 1);
  expect([plain(steps.label), steps.next(value, 1), steps.next(value, -1)]).toEqual([
    label,
    up,
    down,
  ]);
});

test('the sets on the scale of the one-rep max', () => {
  const entry = sampleEntry('e', 'xoo');
  entry.sets.forEach((set, index) => {
    Object.assign(set, { actual_weight_kg: [65, 72, 30][index], actual_reps: 8 });
  });
  const view = exerciseView(entry, sampleExercise('x'), 100, 'e2');
  const now = currentSetPercent(view, 100, undefined);
  expect(doneMarks(view, 100).map(mark => mark.percent)).toEqual([65]);
  expect(now).toMatchObject({ n: 2, percent: 72 });
  expect(currentSetPercent(view, 100, 'e3')?.percent).toBe(30);
  expect(currentSetPercent(view, 100, 'e1')?.percent).toBe(72);
  expect(scaleLabels([60, 75], now)).toEqual([40, 60, 100]);
  expect(plain(scaleSpoken(100, [60, 75], doneMarks(view, 100), now))).toBe(
    'Процент от 1ПМ 100 кг, цель 60–75%. Подход 1: 65%. Подход 2: 72%',
  );
});

test('only a clear move to the left starts a swipe, and a far or a fast one removes the set', () => {
  const moves = [
    [-13, 8],
    [-13, 9],
    [-12, 0],
    [40, 0],
  ] as const;
  expect(moves.map(([dx, dy]) => startsSwipe(dx, dy))).toEqual([true, false, false, false]);
  expect([
    removesRow(-129, 0, 320),
    removesRow(-128, -0.8, 320),
    removesRow(-20, -0.9, 320),
  ]).toEqual([true, false, true]);
});
