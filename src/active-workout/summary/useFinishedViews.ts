import { useMemo } from 'react';

import { useWorkout } from '@/engine/useWorkout';
import type { ExerciseView, LocalWorkout } from '@/records/workoutTypes';
import { exerciseView } from '@/training-data/workout/exerciseView';

const NONE: ExerciseView[] = [];

/** The exercises of a workout in which no set is due any more. */
export function useFinishedViews(workout: LocalWorkout | null): ExerciseView[] {
  const catalogById = useWorkout(store => store.catalogById);
  const oneRms = useWorkout(store => store.oneRms);
  const recordBars = useWorkout(store => store.recordBars);
  return useMemo(
    () =>
      workout?.exercises.map(entry => {
        const id = entry.exercise_id;
        return exerciseView(entry, catalogById.get(id), oneRms[id], null, recordBars[id]);
      }) ?? NONE,
    [workout, catalogById, oneRms, recordBars],
  );
}
