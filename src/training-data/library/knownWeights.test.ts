import type { ExerciseKind } from '@/records/workoutRecords';
import { withKnownWeights } from '@/training-data/library/knownWeights';
import { rebaseOnServer } from '@/training-data/workout/merging/mergedWorkout';
import { asMergeBase } from '@/training-data/workout/merging/workoutBase';
import {
  DONE_AT,
  sampleEntry,
  sampleExercise,
  sampleWorkout,
} from '@/training-data/workout/workoutSamples';

const done = { duration_s: null, distance_m: null, level: null };

test.each<[string, string, number, string, (number | undefined)[], ExerciseKind?]>([
  ['the same work', '8-12', 100, '10×8', [10]],
  ['heavier work', '8-12', 100, '10×5', [7.5]],
  ['heavier work than the first sets', '12 8 4-6', 0, '100×5 100×5 100×5', [77.5, 85, 100]],
  ['an easier day', '8-12', 100, '10×20', [67.5]],
  ['an easier day, for each set what it allows', '5 5 12', 100, '40×15 40×15', [80, 80, 67.5]],
  ['an easier day without a known maximum', '5', 0, '40×15', [40]],
  ['a pyramid, whose last sets are no harder day', '12 6', 120, '35×12 35×6', [35, 35]],
  ['a light weight that rounding would raise', '12', 0, '5×5', [2.5]],
  ['less than a step of the weights', '15-20', 0, '1×14', [1]],
  ['an empty machine', '12', 0, '0×5', [0]],
  ['nothing', '12 6', 100, '', [67.5, 77.5]],
  ['nothing, without a known maximum', '12', 0, '', [undefined]],
  ['a weight that may be left out', '8-12', 100, '10×8', [undefined], 'weighted_bodyweight'],
])(
  'a plan without weights after %s: %s, maximum %d, done %s',
  (_, plan, max, last, begins, kind: ExerciseKind = 'weight_reps') => {
    const entry = sampleEntry('a', 'o'.repeat(begins.length));
    const ranges = plan.split(' ').map(range => range.split('-').map(Number));
    const sets = entry.sets.map((set, at) => ({
      ...set,
      target_reps_min: ranges[at]?.at(0),
      target_reps_max: ranges[at]?.at(-1),
    }));
    const [planned] = withKnownWeights([{ ...entry, sets }], {
      catalogById: new Map([[entry.exercise_id, sampleExercise(entry.exercise_id, kind)]]),
      oneRms: max ? { [entry.exercise_id]: max } : {},
      previousOf: () =>
        [...last.matchAll(/(\d+)×(\d+)/g)].map(([, weight, reps], at) => ({
          ...done,
          position: at + 1,
          weight_kg: Number(weight),
          reps: Number(reps),
        })),
    });
    expect(planned?.sets.map(set => set.actual_weight_kg)).toEqual(begins);
  },
);

test('a light day begins with a light weight', () => {
  const entry = sampleEntry('a', 'o', { intensity_level: 'light' });
  const sets = entry.sets.map(set => ({ ...set, target_reps_max: 3 }));
  const [planned] = withKnownWeights([{ ...entry, sets }], {
    catalogById: new Map([[entry.exercise_id, sampleExercise(entry.exercise_id)]]),
    oneRms: { [entry.exercise_id]: 100 },
    previousOf: () => [],
  });
  expect(planned?.sets[0]?.actual_weight_kg).toBeLessThan(75);
});

test('a planned warm-up takes no weight, and the working sets keep their places', () => {
  const entry = sampleEntry('a', 'woo');
  const [planned] = withKnownWeights([entry], {
    catalogById: new Map([[entry.exercise_id, sampleExercise(entry.exercise_id)]]),
    oneRms: {},
    previousOf: () => [
      { ...done, position: 1, weight_kg: 100, reps: 5 },
      { ...done, position: 2, weight_kg: 80, reps: 8 },
    ],
  });
  expect(planned?.sets.map(set => set.actual_weight_kg)).toEqual([undefined, 100, 80]);
});

test('a weight that somebody plans meanwhile takes the place of a found one in the open sets', () => {
  const entry = sampleEntry('a', 'oo');
  const sets = entry.sets.map(set => ({ ...set, target_reps_max: 6 }));
  const plan = sampleWorkout([{ ...entry, sets }], { status: 'planned', version: 1 });
  const exercises = withKnownWeights(plan.exercises, {
    catalogById: new Map([['a-exercise', sampleExercise('a-exercise')]]),
    oneRms: { 'a-exercise': 60 },
    previousOf: () => null,
  });
  const [first] = exercises[0]?.sets ?? [];
  const weight = first?.actual_weight_kg;
  expect(weight).toBeGreaterThan(40);
  if (first) first.completed_at = DONE_AT;
  const planned = { target_weight_kg: 40, actual_weight_kg: 40 };
  const theirs = plan.exercises.map(entry => ({
    ...entry,
    sets: entry.sets.map(set => ({ ...set, ...planned })),
  }));
  const begun = { ...plan, status: 'in_progress' as const, base: asMergeBase(plan), exercises };
  const merged = rebaseOnServer(begun, { ...plan, version: 2, updated_at: '', exercises: theirs });
  expect(merged.exercises[0]?.sets.map(set => set.actual_weight_kg)).toEqual([weight, 40]);
});
