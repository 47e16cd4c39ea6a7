import type { Catalog, PreviousSet } from '@/records/workoutRecords';
import type { LocalWorkoutExercise } from '@/records/workoutTypes';
import { SAME_WORK, weightToLift, withoutWarmups } from '@/training-data/lastTimes';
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
    const working = entry.sets.filter(set => !isWarmup(set));
    return working.reduce((filled, set, at) => {
      // After an easier day, the maximum tells more than the last time.
      const easy = (set.target_reps_max ?? Infinity) + SAME_WORK;
      const wasEasier = withoutWarmups(previous).every(({ reps }) => (reps ?? 0) > easy);
      const actual_weight_kg =
        (wasEasier && suggested) || weightToLift(previous, at, set, suggested);
      return actual_weight_kg === null ? filled : withFilled(filled, set.id, { actual_weight_kg });
    }, entry);
  });
}
