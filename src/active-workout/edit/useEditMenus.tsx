import { type ReactElement, useMemo, useState } from 'react';

import type { WorkoutEditor } from '@/active-workout/edit/useWorkoutEditor';
import { useWorkout } from '@/engine/useWorkout';
import { hideKeyboard } from '@/platform/keyboard';
import type { ExerciseView } from '@/records/workoutTypes';
import { setValueText } from '@/training-data/workout/cardTexts';
import type { CardActions } from '@/workout-ui/card/cardActions';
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

/** What the cards of the editor do, and the menus that they open. */
export function useEditMenus({ workout, views, actions }: WorkoutEditor): {
  onCard: CardActions;
  element: ReactElement;
} {
  const catalog = useWorkout(store => store.catalogById);
  const [target, setTarget] = useState<MenuTarget | null>(null);
  const close = () => setTarget(null);
  const onCard = useMemo(
    (): CardActions => ({
      tick: actions.toggleSet,
      updateSet: actions.updateSet,
      removeSet: actions.removeSet,
      addSet: actions.addSet,
      setIntensity: actions.setIntensity,
      openSetMenu(entryId, setId) {
        hideKeyboard();
        setTarget({ entryId, setId });
      },
      openMenu: entryId => setTarget({ entryId }),
    }),
    [actions],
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
  return { onCard, element };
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
