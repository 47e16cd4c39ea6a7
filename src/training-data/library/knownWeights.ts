import type { Catalog, PreviousSet } from '@/records/workoutRecords';
import type { LocalWorkoutExercise } from '@/records/workoutTypes';
import { weightBefore } from '@/training-data/lastTimes';
import { type OneRms, suggestedWeight } from '@/training-data/library/templateResolution';
import { withFilled } from '@/training-data/workout/handedOn';
import { isWarmup } from '@/training-data/workout/localWorkout';

interface Known {
  catalogById: Catalog;
  oneRms: OneRms;
  previousOf: (exerciseId: string) => readonly PreviousSet[] | null;
}

/**
 * Fills in weights that have become known since the plan was made. An exercise that can be done
 * without a weight keeps none, because that may be the user's choice.
 */
export function withKnownWeights(
  entries: LocalWorkoutExercise[],
  { catalogById, oneRms, previousOf }: Known,
): LocalWorkoutExercise[] {
  return entries.map(entry => {
    const exercise = catalogById.get(entry.exercise_id);
    const hasWeight = entry.sets.some(
      set => (set.target_weight_kg ?? set.actual_weight_kg) != null,
    );
    if (exercise?.kind !== 'weight_reps' || hasWeight) return entry;
    const suggested = suggestedWeight(entry.intensity_level, exercise, oneRms[exercise.id]);
    const previous = previousOf(exercise.id);
    return entry.sets.reduce((filled, set, at) => {
      const actual_weight_kg = weightBefore(previous, at, set) ?? suggested;
      if (actual_weight_kg == null || isWarmup(set)) return filled;
      return withFilled(filled, set.id, { actual_weight_kg });
    }, entry);
  });
}
