import type { SetRef } from '@/active-workout/running/actions/runningTypes';
import type { ExerciseView, LocalWorkout } from '@/records/workoutTypes';
import { setValueText } from '@/training-data/workout/cardTexts';
import { canLog } from '@/training-data/workout/localWorkout';
import { rounds } from '@/training-data/workout/rounds';
import { memberLabel, supersetOf } from '@/training-data/workout/supersets';
import {
  setMenuItems,
  type SetMenuModel,
  setMenuSub,
  setMenuTitle,
} from '@/workout-ui/sheets/setMenu';

interface Shown {
  workout: LocalWorkout;
  views: readonly ExerciseView[];
  /** The workout is being edited after its end. */
  finished?: boolean;
  /** In large letters a done set has no cells to open. */
  hasCells?: boolean;
}

/** What the menu of a set offers; null when the set has gone. */
export function setMenuOf(
  { exerciseId: entryId, setId }: SetRef,
  { workout, views, finished = false, hasCells = true }: Shown,
): SetMenuModel | null {
  const view = views.find(({ local }) => local.id === entryId);
  const row = view?.rows.find(({ set }) => set.id === setId);
  if (!view || !row) return null;
  const { set, done, active } = row;
  const superset = finished ? null : supersetOf(workout, entryId);
  const slot = rounds(superset?.members ?? [])
    .flat()
    .find(other => other.set.id === setId);
  const items = setMenuItems({
    setType: set.set_type,
    done,
    canLog: done || canLog(set, view.exercise?.kind),
    finished,
  });
  return {
    title: setMenuTitle({
      n: slot?.round ?? row.workingNumber,
      value: setValueText(view, set),
      label: superset && memberLabel(superset, entryId),
    }),
    sub: setMenuSub({ exercise: view.exercise?.name ?? 'Упражнение', done, active }),
    items: hasCells ? items : items.filter(({ action }) => action !== 'edit'),
  };
}
