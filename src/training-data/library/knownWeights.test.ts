import type { ExerciseKind } from '@/records/workoutRecords';
import { withKnownWeights } from '@/training-data/library/knownWeights';
import { sampleEntry, sampleExercise } from '@/training-data/workout/workoutSamples';

test.each<[ExerciseKind, number | undefined]>([
  ['weight_reps', 10],
  ['weighted_bodyweight', undefined],
])('a plan without weights, last done with 10 kg: %s starts with %s', (kind, weight) => {
  const entry = sampleEntry('a');
  const [planned] = withKnownWeights([entry], {
    catalogById: new Map([[entry.exercise_id, sampleExercise(entry.exercise_id, kind)]]),
    oneRms: {},
    previousOf: () => [
      { position: 1, weight_kg: 10, reps: 8, duration_s: null, distance_m: null, level: null },
    ],
  });
  expect(planned?.sets[0]?.actual_weight_kg).toBe(weight);
});
