import { type ReactElement, useMemo, useState } from 'react';

import type { EditMenus } from '@/active-workout/edit/EditedCard';
import type { WorkoutEditor } from '@/active-workout/edit/useWorkoutEditor';
import { useWorkout } from '@/engine/useWorkout';
import { hideKeyboard } from '@/platform/keyboard';
import type { ExerciseView } from '@/records/workoutTypes';
import { setValueText } from '@/training-data/workout/cardTexts';
import { ExerciseMenuSheet } from '@/workout-ui/sheets/ExerciseMenuSheet';
import {
  type SetAction,
  setMenuItems,
  type SetMenuModel,
  setMenuSub,
  setMenuTitle,
} from '@/workout-ui/sheets/setMenu';
import { SetMenuSheet } from '@/workout-ui/sheets/SetMenuSheet';

interface MenuTarget {
  entryId: string;
  /** Without it the whole exercise is meant. */
  setId?: string;
}

/** The menus of a set and of an exercise in the editor. */
export function useEditMenus({ workout, views, actions }: WorkoutEditor): {
  menus: EditMenus;
  element: ReactElement;
} {
  const catalog = useWorkout(store => store.catalogById);
  const [target, setTarget] = useState<MenuTarget | null>(null);
  const close = () => setTarget(null);
  const menus = useMemo(
    () => ({
      openSet(entryId: string, setId: string) {
        hideKeyboard();
        setTarget({ entryId, setId });
      },
      openExercise: (entryId: string) => setTarget({ entryId }),
    }),
    [],
  );
  const view = views.find(({ local }) => local.id === target?.entryId);
  const model = useMemo(
    () => (view && target?.setId ? setMenu(view, target.setId) : null),
    [view, target],
  );

  function act(action: SetAction) {
    if (!target?.setId) return;
    const { entryId, setId } = target;
    close();
    if (action === 'remove') actions.removeSet(entryId, setId);
    if (action === 'warmup' || action === 'working') {
      actions.updateSet(entryId, setId, { set_type: action });
    }
  }

  const element = (
    <>
      <SetMenuSheet menu={model} onAction={act} onClose={close} />
      <ExerciseMenuSheet
        exercise={view && !target?.setId ? view.local : null}
        workout={workout}
        catalog={catalog}
        nextLetterIndex={0}
        candidates={NO_CANDIDATES}
        onJoin={close}
        onRemove={() => target && actions.removeExercise(target.entryId)}
        onClose={close}
      />
    </>
  );
  return { menus, element };
}

const NO_CANDIDATES: ExerciseView['local'][] = [];

function setMenu(view: ExerciseView, setId: string): SetMenuModel | null {
  const row = view.rows.find(({ set }) => set.id === setId);
  if (!row) return null;
  const { set, done, workingNumber } = row;
  return {
    title: setMenuTitle({ n: workingNumber, value: setValueText(view, set) }),
    sub: setMenuSub({ exercise: view.exercise?.name ?? 'Упражнение', done, active: false }),
    items: setMenuItems({ setType: set.set_type, done, canLog: true, finished: true }),
  };
}
