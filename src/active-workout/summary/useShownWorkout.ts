import { useMemo } from 'react';

import type { LoadItem } from '@/active-workout/load/muscleLoads';
import { levelOf } from '@/active-workout/summary/exerciseResults';
import { useWorkout } from '@/engine/useWorkout';
import type { WorkoutDetail } from '@/records/workoutRecords';
import type { ExerciseView, LocalWorkout, OutboxEntry } from '@/records/workoutTypes';
import { finishedExerciseViews } from '@/training-data/workout/knownMaxima';
import { asLocal } from '@/training-data/workout/pastWorkout';

export interface ShownWorkout {
  record: OutboxEntry;
  /** Null while only the phone has the workout. */
  server: WorkoutDetail | null;
  views: ExerciseView[];
  loadItems: LoadItem[];
}

/** The finished workout that the store gives to be shown. */
export function useShownWorkout(): ShownWorkout | null {
  const shown = useWorkout(store => store.lastFinished);
  const record = useMemo(() => shown && asLocal(shown), [shown]);
  const views = useFinishedExerciseViews(record);
  if (!shown || !record) return null;
  const loadItems = views
    .filter(view => view.doneCount > 0)
    .map(view => ({ exercise: view.exercise, level: levelOf(view), sets: view.doneCount }));
  return { record, server: 'revision' in shown ? null : shown, views, loadItems };
}

const NONE: ExerciseView[] = [];

/** The exercises of a workout in which no set is due any more. */
export function useFinishedExerciseViews(workout: LocalWorkout | null): ExerciseView[] {
  const catalogById = useWorkout(store => store.catalogById);
  const maximaFor = useWorkout(store => store.maximaFor);
  return useMemo(
    () => (workout ? finishedExerciseViews(workout, catalogById, maximaFor(workout)) : NONE),
    [workout, catalogById, maximaFor],
  );
}
