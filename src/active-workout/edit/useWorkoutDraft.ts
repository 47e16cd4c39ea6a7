import { useMemo, useState } from 'react';

import {
  chooseIntensity,
  findSet,
  toggleDone,
  withoutExercise,
} from '@/active-workout/edit/editedWorkout';
import { hasTimes } from '@/active-workout/edit/pastTimes';
import { useUnsavedWorkout } from '@/active-workout/edit/useUnsavedWorkout';
import { useWorkout } from '@/engine/useWorkout';
import { createStore } from '@/foundation/store/store';
import { useStore } from '@/foundation/store/useStore';
import type { ToastHandle } from '@/foundation/toast/useToast';
import type { IntensityLevel, SetRecord } from '@/records/workoutRecords';
import type { LocalWorkout } from '@/records/workoutTypes';
import {
  addDoneSet,
  addExercises,
  removeSet,
  restoreSet,
  retime,
  updateSet,
} from '@/training-data/workout/pastWorkout';

interface DraftActions {
  updateSet: (entryId: string, setId: string, patch: Partial<SetRecord>) => void;
  toggleSet: (entryId: string, setId: string) => void;
  addSet: (entryId: string) => void;
  /** Removes a set, which a toast offers to bring back. */
  removeSet: (entryId: string, setId: string) => void;
  setIntensity: (entryId: string, level: IntensityLevel | null) => void;
  removeExercise: (entryId: string) => void;
  /** Returns the id of the first new entry. */
  addExercises: (exerciseIds: string[]) => string | null;
  retime: (startedAt: string, finishedAt: string | null) => void;
}

interface WorkoutDraft {
  workout: LocalWorkout;
  /** It differs from the workout that was opened. */
  dirty: boolean;
  /** The draft at this very moment, even if it has not been drawn yet. */
  latest: () => LocalWorkout;
  actions: DraftActions;
}

/** A working copy: nothing of it reaches the diary before it is saved. */
export function useWorkoutDraft(
  opened: LocalWorkout,
  isNew: boolean,
  toast: ToastHandle,
): WorkoutDraft {
  const catalogById = useWorkout(store => store.catalogById);
  const [draft] = useState(() => createStore({ workout: opened }));
  useUnsavedWorkout(draft, opened, isNew);
  const [loaded] = useState(() => JSON.stringify(opened));
  const workout = useStore(draft, state => state.workout);
  const dirty = useMemo(() => JSON.stringify(workout) !== loaded, [workout, loaded]);
  const { show } = toast;

  const actions = useMemo<DraftActions>(() => {
    const latest = () => draft.get().workout;
    const change = (edit: (now: LocalWorkout) => LocalWorkout) =>
      draft.set({ workout: edit(latest()) });
    return {
      updateSet: (entryId, setId, patch) =>
        change(now => updateSet(now, entryId, setId, patch, catalogById)),
      toggleSet: (entryId, setId) => change(now => toggleDone(now, entryId, setId, catalogById)),
      addSet: entryId => change(now => addDoneSet(now, entryId)),
      removeSet(entryId, setId) {
        const place = findSet(latest(), entryId, setId);
        if (!place) return;
        const { set, index, number } = place;
        change(now => removeSet(now, entryId, setId));
        show({
          message: number === null ? 'Разминочный подход удалён' : `Подход ${number} удалён`,
          actionLabel: 'Вернуть',
          onAction: () => change(now => restoreSet(now, entryId, set, index)),
        });
      },
      setIntensity: (entryId, level) => change(now => chooseIntensity(now, entryId, level)),
      removeExercise: entryId => change(now => withoutExercise(now, entryId)),
      addExercises(exerciseIds) {
        const before = latest().exercises.length;
        change(now => addExercises(now, exerciseIds));
        return latest().exercises[before]?.id ?? null;
      },
      retime: (start, finish) =>
        change(now => (hasTimes(now, start, finish) ? now : retime(now, start, finish))),
    };
  }, [draft, catalogById, show]);

  return { workout, dirty, latest: () => draft.get().workout, actions };
}
