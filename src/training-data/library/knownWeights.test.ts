import type { ExerciseKind } from '@/records/workoutRecords';
import { withKnownWeights } from '@/training-data/library/knownWeights';
import { rebaseOnServer } from '@/training-data/workout/merging/mergedWorkout';
import { baseOf } from '@/training-data/workout/merging/workoutBase';
import {
  DONE,
  sampleEntry,
  sampleExercise,
  sampleWorkout,
} from '@/training-data/workout/workoutSamples';

test.each<[ExerciseKind, number, number | undefined]>([
  ['weight_reps', 8, 10],
  ['weight_reps', 20, 67.5],
  ['weighted_bodyweight', 8, undefined],
])(
  'a plan without weights, last done with 10 kg: %s, %d times, starts with %s',
  (kind, reps, weight) => {
    const entry = sampleEntry('a', 'o', { intensity_level: 'medium' });
    const sets = entry.sets.map(set => ({ ...set, target_reps_min: 8, target_reps_max: 12 }));
    const [planned] = withKnownWeights([{ ...entry, sets }], {
      catalogById: new Map([[entry.exercise_id, sampleExercise(entry.exercise_id, kind)]]),
      oneRms: { [entry.exercise_id]: 100 },
      previousOf: () => [
        { position: 1, weight_kg: 10, reps, duration_s: null, distance_m: null, level: null },
      ],
    });
    expect(planned?.sets[0]?.actual_weight_kg).toBe(weight);
  },
);

test('a planned warm-up takes no weight, and the working sets keep their places', () => {
  const entry = sampleEntry('a', 'woo');
  const done = { duration_s: null, distance_m: null, level: null };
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
  const plan = sampleWorkout([sampleEntry('a', 'oo', { intensity_level: 'heavy' })], {
    status: 'planned',
    version: 1,
  });
  const exercises = withKnownWeights(plan.exercises, {
    catalogById: new Map([['a-exercise', sampleExercise('a-exercise')]]),
    oneRms: { 'a-exercise': 60 },
    previousOf: () => null,
  });
  const [first] = exercises[0]?.sets ?? [];
  const weight = first?.actual_weight_kg;
  expect(weight).toBeGreaterThan(40);
  if (first) first.completed_at = DONE;
  const planned = { target_weight_kg: 40, actual_weight_kg: 40 };
  const theirs = plan.exercises.map(entry => ({
    ...entry,
    sets: entry.sets.map(set => ({ ...set, ...planned })),
  }));
  const begun = { ...plan, status: 'in_progress' as const, base: baseOf(plan), exercises };
  const merged = rebaseOnServer(begun, { ...plan, version: 2, updated_at: '', exercises: theirs });
  expect(merged.exercises[0]?.sets.map(set => set.actual_weight_kg)).toEqual([weight, 40]);
});
