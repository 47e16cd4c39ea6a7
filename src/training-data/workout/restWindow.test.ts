import { MAX_CUSTOM_REST_S } from '@/foundation/settings/appSettings';
import type { ExerciseKind } from '@/records/workoutRecords';
import type { LocalWorkoutExercise } from '@/records/workoutTypes';
import { exerciseView } from '@/training-data/workout/exerciseView';
import {
  customRestSeconds,
  restForLevel,
  restoreRest,
  restTiming,
  runningWindow,
  stopRestAt,
  timingForRanges,
} from '@/training-data/workout/restWindow';
import { sampleEntry, sampleExercise, sampleWorkout } from '@/training-data/workout/workoutSamples';

type Ranges = [number, number][];

test.each([
  [
    [
      [90, 180],
      [180, 300],
    ],
    null,
    null,
    { lo: 180, hi: 300 },
  ],
  [
    [
      [90, 180],
      [90, 200],
    ],
    null,
    null,
    { lo: 90, hi: 200 },
  ],
  [[[120, 120]], null, null, { lo: 120, hi: 121 }],
  [[[90, 180]], 45, 60, { lo: 45, hi: 135 }],
  [[[90, 180]], null, 60, { lo: 60, hi: 150 }],
  [[[90, 180]], null, 0, null],
  [[], 45, null, null],
])('ranges %j, fixed %s, superset %s', (ranges, fixed, superset, window) => {
  expect(timingForRanges(ranges as Ranges, fixed, superset)).toEqual(window);
});

test("a superset's own rest counts for several members, cardio gives no range", () => {
  const view = (kind: ExerciseKind, restS?: number) =>
    exerciseView(
      sampleEntry('e', 'o', { superset_rest_s: restS }),
      sampleExercise('e', kind),
      null,
      null,
    );
  expect(restTiming([view('time', 60), view('weight_reps')], null)).toEqual({ lo: 60, hi: 150 });
  expect(restTiming([view('weight_reps', 60)], null)).toEqual({ lo: 90, hi: 180 });
  expect(restTiming([view('time'), view('time', 60)], 45)).toBeNull();
  expect(restForLevel('medium', null, view('weight_reps'))).toBe(90);
  expect(restForLevel('heavy', 45)).toBe(45);
});

describe('a stored rest', () => {
  const rest = {
    workoutId: 'workout',
    workoutExerciseId: 'a',
    setId: 'a1',
    startedAt: 0,
    extraS: 30,
  };
  const restored = (fields: Partial<LocalWorkoutExercise>, marks = 'xo') =>
    restoreRest(
      sampleWorkout([
        sampleEntry('a', marks, fields),
        sampleEntry('b', 'o', { superset_group: 1 }),
      ]),
      rest,
    )?.base;

  test.each([
    ['no level', {}, { lo: 60, hi: 120 }],
    ['a level', { intensity_level: 'heavy' }, { lo: 180, hi: 300 }],
    ['a goal', { goal: { level: 'light', reps: 15 } }, { lo: 30, hi: 90 }],
    [
      "a superset's rest",
      { intensity_level: 'heavy', superset_group: 1, superset_rest_s: 90 },
      { lo: 90, hi: 90 },
    ],
  ] as const)('gets its window back with %s', (_, fields, window) => {
    expect(restored(fields)).toEqual(window);
  });

  test('is dropped with its tick, and stays the same object when complete', () => {
    const workout = sampleWorkout([sampleEntry('a', 'xo')]);
    const complete = { ...rest, base: { lo: 90, hi: 180 } };
    expect(restoreRest(workout, complete)).toBe(complete);
    expect(restoreRest({ ...workout, id: 'other' }, complete)).toBeNull();
    expect(restored({}, 'oo')).toBeUndefined();
    expect(runningWindow(complete)).toEqual({ lo: 120, hi: 210 });
    expect(runningWindow(rest)).toBeNull();
    expect([stopRestAt(1000, 5), stopRestAt(1000, null)]).toEqual([301_000, null]);
  });
});

test.each([
  ['1', '30', 90],
  ['', '5', 5],
  ['99', '59', MAX_CUSTOM_REST_S],
  ['', '', null],
  ['0', '0', null],
  ['100', '0', null],
  ['5', '60', null],
  ['-1', '5', null],
  [' 1', '5', null],
])('typed "%s" minutes and "%s" seconds give %s', (minutes, seconds, result) => {
  expect(customRestSeconds(minutes, seconds)).toBe(result);
});
