import { useCallback, useMemo, useState } from 'react';

import type { SetRecord } from '@/records/workoutRecords';
import type { LocalWorkout, LocalWorkoutExercise } from '@/records/workoutTypes';
import { exerciseView } from '@/training-data/workout/exerciseView';
import { firstOpenSet, newSet } from '@/training-data/workout/localWorkout';
import { sampleCatalog } from '@/workout-ui/card/samples/sampleWorkouts';

/** A workout whose changes are kept in this component alone. */
export function useSampleWorkout(sample: LocalWorkout) {
  const [workout, setWorkout] = useState(sample);

  const change = useCallback(
    (entryId: string, edit: (entry: LocalWorkoutExercise) => Partial<LocalWorkoutExercise>) =>
      setWorkout(now => ({
        ...now,
        exercises: now.exercises.map(entry =>
          entry.id === entryId ? { ...entry, ...edit(entry) } : entry,
        ),
      })),
    [],
  );

  const actions = useMemo(() => {
    const update = (entryId: string, setId: string, patch: Partial<SetRecord>) =>
      change(entryId, ({ sets }) => ({
        sets: sets.map(set => (set.id === setId ? { ...set, ...patch } : set)),
      }));
    return {
      update,
      toggle: (entryId: string, setId: string) =>
        change(entryId, ({ sets }) => ({
          sets: sets.map(set =>
            set.id === setId
              ? { ...set, completed_at: set.completed_at ? null : new Date().toISOString() }
              : set,
          ),
        })),
      add: (entryId: string) =>
        change(entryId, ({ sets }) => ({
          sets: [...sets, newSet(sets.length + 1, sets.at(-1))],
        })),
      remove: (entryId: string, setId: string) =>
        change(entryId, ({ sets }) => ({ sets: sets.filter(set => set.id !== setId) })),
    };
  }, [change]);

  const views = useMemo(() => {
    const active = firstOpenSet(workout)?.set.id;
    return workout.exercises.map(entry =>
      exerciseView(entry, sampleCatalog.get(entry.exercise_id), null, active),
    );
  }, [workout]);

  return { workout, views, actions };
}

export type SampleActions = ReturnType<typeof useSampleWorkout>['actions'];
