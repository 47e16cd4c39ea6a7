import { NBSP } from '@/foundation/language/russian';
import type { PreviousSet, SetRecord } from '@/records/workoutRecords';
import type { LocalWorkoutExercise } from '@/records/workoutTypes';
import { autoIntensity, exerciseView, oneRmResultText } from '@/training-data/workout/exerciseView';
import { canLog, plannedSets } from '@/training-data/workout/localWorkout';
import { serverInfo } from '@/training-data/workout/serverWorkout';
import {
  DONE_AT,
  sampleEntry,
  sampleExercise,
  sampleSet,
  sampleWorkout,
} from '@/training-data/workout/workoutSamples';

const bench = sampleExercise('bench');
const pullUp = sampleExercise('pull-up', 'weighted_bodyweight');
const done = (weight: number, reps: number, fields: Partial<SetRecord> = {}) =>
  sampleSet(`${weight}x${reps}`, {
    actual_weight_kg: weight,
    actual_reps: reps,
    completed_at: DONE_AT,
    ...fields,
  });
const entryOf = (sets: SetRecord[], fields: Partial<LocalWorkoutExercise> = {}) =>
  sampleEntry('e', '', { sets, ...fields });

const server = serverInfo({
  ...sampleEntry('e'),
  intensity_level: 'heavy',
  target_reps_min: 3,
  target_reps_max: 5,
  rest_min_s: 200,
  record_one_rm_kg: 100,
});

test.each([
  ['nothing known', {}, null, [90, 180]],
  ['a goal', { goal: { level: 'heavy', reps: 5 } }, null, [180, 300]],
  ['a level', { intensity_level: 'light' }, [15, 20], [30, 90]],
  ["the server's level", { intensity_level: 'heavy', server }, [3, 5], [200, 300]],
  ['another level than the server had', { intensity_level: 'light', server }, [15, 20], [30, 90]],
] as const)('ranges with %s', (_, fields, reps, rest) => {
  const view = exerciseView(entryOf([sampleSet('s')], fields), bench, null, null);
  expect([view.repsRange, view.restRange]).toEqual([reps, rest]);
});

test('a goal ends with the first working set', () => {
  const entry = entryOf([done(40, 20)], { goal: { level: 'heavy', reps: 5 } });
  expect(exerciseView(entry, bench, null, null)).toMatchObject({
    goalLevel: null,
    suggestion: 'light',
    restRange: [30, 90],
  });
});

test.each([
  ['without a bar the best set is a record', 70, null, true],
  ['a kilogram over the bar', 101, 100, true],
  ['less than that', 100.9, 100, false],
])('%s', (_, weight, bar, record) => {
  const sets = [done(weight, 1), { ...done(weight, 1), id: 'again' }];
  const view = exerciseView(entryOf(sets), bench, bar, null);
  expect(view.rows.map(row => row.isBest)).toEqual([true, false]);
  expect(view.rows[0]?.isRecord).toBe(record);
  expect(oneRmResultText(view)).toBe(record ? `Рекорд · 1ПМ ${String(weight)}${NBSP}кг` : null);
});

test('the best maximum known elsewhere is the bar until the server has told one', () => {
  const bar = (fields: Partial<LocalWorkoutExercise>, ...best: (number | null)[]) =>
    exerciseView(entryOf([], fields), bench, 80, null, ...best).recordBarKg;
  expect([bar({}), bar({}, 90), bar({ server }, 120), bar({ server }, 120, 130)]).toEqual([
    80, 90, 100, 130,
  ]);
});

test('the last time stands beside each set, from the server when it has spoken', () => {
  const last: PreviousSet[] = [
    { position: 2, weight_kg: 60, reps: 10, duration_s: null, distance_m: null, level: null },
  ];
  const sets = [done(40, 10, { set_type: 'warmup' }), done(63, 10)];
  const view = exerciseView(entryOf(sets, { local_previous: last }), bench, null, '63x10');
  expect(view.rows).toEqual([
    expect.objectContaining({ workingNumber: null, estimatedOneRm: null, previous: null }),
    expect.objectContaining({ workingNumber: 1, estimatedOneRm: 84, delta: 4, active: true }),
  ]);
  expect(view).toMatchObject({ doneCount: 1, setCount: 1 });
  const heard = exerciseView(entryOf(sets, { local_previous: last, server }), bench, null, null);
  expect(heard.rows[1]?.previous).toBeNull();
  const other = exerciseView(entryOf(sets, { local_previous: last }), pullUp, 100, null);
  expect(other.rows[1]).toMatchObject({ estimatedOneRm: null, delta: null, progress: null });
});

test('a warm-up of the last time stands beside a warm-up only', () => {
  const last = [20, 100, 95].map((weight_kg, at): PreviousSet => ({
    position: at + 1,
    weight_kg,
    reps: 5,
    duration_s: null,
    distance_m: null,
    level: null,
    ...(at === 0 && { warmup: true }),
  }));
  const before = (local_previous: PreviousSet[], ...sets: SetRecord[]) =>
    exerciseView(entryOf(sets, { local_previous }), bench, null, null).rows.map(
      row => row.previous?.weight_kg,
    );
  const warmup = done(20, 5, { set_type: 'warmup' });
  expect(before(last, done(100, 5), done(100, 5), done(100, 5))).toEqual([100, 95, undefined]);
  expect(before(last, warmup, warmup, done(100, 5))).toEqual([20, undefined, 100]);
  const unwarmed = last.slice(1).map((set, at) => ({ ...set, position: at + 1 }));
  expect(before(unwarmed, warmup, done(100, 5))).toEqual([undefined, 100]);
});

describe('automatic intensity', () => {
  const catalog = new Map([['bench', bench]]);
  const guess = (fields: Partial<LocalWorkoutExercise>, mode?: 'write' | 'recount') => {
    const entry = entryOf([done(80, 5)], { exercise_id: 'bench', ...fields });
    const before = sampleWorkout([entry]);
    const after = autoIntensity(before, catalog, { bench: 100 }, mode);
    const { intensity_level: level, intensity_source: source } = after.exercises[0] ?? entry;
    return after === before ? 'same' : [level, source];
  };
  const unknown = serverInfo(sampleEntry('e'));
  test.each([
    ['no level', {}, ['heavy', 'auto'], 'same'],
    [
      'a guessed one',
      { intensity_level: 'light', intensity_source: 'auto' },
      ['heavy', 'auto'],
      ['heavy', 'auto'],
    ],
    ['a guess that holds', { intensity_level: 'heavy', intensity_source: 'auto' }, 'same', 'same'],
    [
      'a guess without sets',
      { intensity_level: 'light', intensity_source: 'auto', sets: [] },
      [null, null],
      [null, null],
    ],
    [
      'a guess of the first time, whose maximum is its own',
      {
        intensity_level: 'medium',
        intensity_source: 'auto',
        server: unknown,
        sets: [done(95, 10)],
      },
      'same',
      'same',
    ],
    [
      'no level, and a maximum typed in meanwhile',
      { server: unknown, sets: [done(95, 10)] },
      ['heavy', 'auto'],
      'same',
    ],
    ["a plan's", { intensity_level: 'light' }, 'same', 'same'],
    ["the user's", { intensity_level: 'light', intensity_source: 'user' }, 'same', 'same'],
    ['the user wants none', { intensity_source: 'user' }, 'same', 'same'],
  ] as const)('%s', (_, fields, written, recounted) => {
    expect(guess(fields as Partial<LocalWorkoutExercise>)).toEqual(written);
    expect(guess(fields as Partial<LocalWorkoutExercise>, 'recount')).toEqual(recounted);
  });
});

test.each([
  ['weight_reps', { actual_weight_kg: 0, actual_reps: 5 }, true],
  ['weight_reps', { actual_reps: 5 }, false],
  ['weighted_bodyweight', { actual_reps: 5 }, true],
  ['time', { actual_distance_m: 500 }, false],
  ['distance_time', { actual_distance_m: 500 }, true],
  [undefined, { actual_reps: 0 }, false],
])('a set of kind %s with %j can be ticked: %s', (kind, fields, answer) => {
  expect(canLog(sampleSet('s', fields), kind)).toBe(answer);
});

test('planned sets are counted without the warm-ups', () => {
  expect(plannedSets(sampleEntry('a', 'wwoo', { planned_sets: 5 }))).toBe(3);
  expect(plannedSets(sampleEntry('a', 'wwoo'))).toBe(2);
});
