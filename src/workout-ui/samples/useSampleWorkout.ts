import { useCallback, useMemo, useState } from 'react';

import { exerciseView } from '@/engine/exerciseView';
import { firstOpenSet, newSet } from '@/engine/localWorkout';
import type { LocalWorkout, LocalWorkoutExercise } from '@/engine/workoutTypes';
import type { SetRecord } from '@/training-data/workoutRecords';
import { sampleCatalog } from '@/workout-ui/samples/sampleWorkouts';

/** A workout that lives only in this control. */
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
      change,
    };
  }, [change]);

  const views = useMemo(() => {
    const active = workout.status === 'done' ? null : firstOpenSet(workout)?.set.id;
    return workout.exercises.map(entry =>
      exerciseView(entry, sampleCatalog.get(entry.exercise_id), null, active),
    );
  }, [workout]);

  return { workout, views, actions };
}

export type SampleActions = ReturnType<typeof useSampleWorkout>['actions'];
