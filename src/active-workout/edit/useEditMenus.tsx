import { useMemo, useState } from 'react';

import type { WorkoutEditor } from '@/active-workout/edit/useWorkoutEditor';
import type { SetRef } from '@/active-workout/running/actions/runningTypes';
import { setMenuOf } from '@/active-workout/running/actions/setMenuOf';
import { useWorkout } from '@/engine/useWorkout';
import { hideKeyboard } from '@/platform/keyboard';
import type { LocalWorkoutExercise } from '@/records/workoutTypes';
import type { CardActions } from '@/workout-ui/card/cardActions';
import { ExerciseMenuSheet } from '@/workout-ui/sheets/ExerciseMenuSheet';
import type { SetAction } from '@/workout-ui/sheets/setMenu';
import { SetMenuSheet } from '@/workout-ui/sheets/SetMenuSheet';

/** What the cards of the editor do, and the menus that they open. */
export function useEditMenus({ workout, views, actions }: WorkoutEditor) {
  const catalog = useWorkout(store => store.catalogById);
  const [set, openSet] = useState<SetRef | null>(null);
  const [entryId, openEntry] = useState<string | null>(null);
  const onCard = useMemo(
    (): CardActions => ({
      ...actions,
      openSetMenu(exerciseId, setId) {
        hideKeyboard();
        openSet({ exerciseId, setId });
      },
      openMenu: openEntry,
    }),
    [actions],
  );

  function act(action: SetAction) {
    if (!set) return;
    openSet(null);
    if (action === 'remove') actions.removeSet(set.exerciseId, set.setId);
    if (action === 'warmup' || action === 'working') {
      actions.updateSet(set.exerciseId, set.setId, { set_type: action });
    }
  }

  const element = (
    <>
      <SetMenuSheet
        menu={set && setMenuOf(set, { workout, views, finished: true })}
        onAction={act}
        onClose={() => openSet(null)}
      />
      <ExerciseMenuSheet
        exercise={workout.exercises.find(({ id }) => id === entryId) ?? null}
        workout={workout}
        catalog={catalog}
        nextLetterIndex={0}
        candidates={NO_CANDIDATES}
        onJoin={() => undefined}
        onRemove={() => entryId && actions.removeExercise(entryId)}
        onClose={() => openEntry(null)}
      />
    </>
  );
  return { onCard, element };
}

const NO_CANDIDATES: LocalWorkoutExercise[] = [];
