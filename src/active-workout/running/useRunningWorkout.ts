import { useMemo, useState } from 'react';

import { reorderItems } from '@/active-workout/drag/dropGeometry';
import { useReorder } from '@/active-workout/drag/useReorder';
import { createCardScroll } from '@/active-workout/running/actions/cardScrollService';
import type { ScreenState } from '@/active-workout/running/actions/runningTypes';
import { createExerciseViewCache } from '@/active-workout/running/exerciseViewCache';
import { useCardFlow } from '@/active-workout/running/useCardFlow';
import {
  type RunningServices,
  useRunningServices,
} from '@/active-workout/running/useRunningServices';
import { useWorkoutHints } from '@/active-workout/running/useWorkoutHints';
import { useWorkout, useWorkoutByPriority } from '@/engine/useWorkout';
import { useA11y, useLargeText } from '@/foundation/settings/useA11y';
import { useFixedRestS, useUnits } from '@/foundation/settings/useAppSettings';
import { createStore, type Store } from '@/foundation/store/store';
import { useStoreInTransition } from '@/foundation/store/useStoreInTransition';
import { useToast } from '@/foundation/toast/useToast';
import { useFoldLayout } from '@/foundation/useFoldLayout';
import type { LocalWorkout } from '@/records/workoutTypes';
import { useVandelorix } from '@/session/useVandelorix';
import { workingSetCount } from '@/training-data/workout/localWorkout';
import { canDropJoin, canMoveToSuperset } from '@/training-data/workout/regroup';
import { supersetOf, supersets, workoutUnits } from '@/training-data/workout/supersets';
import { workoutTotals } from '@/training-data/workout/workoutTotals';

export type RunningWorkout = ReturnType<typeof useRunningWorkout>;

/** Each block of the screen selects what it shows, so that a tick draws only what it changes. */
export type RunningStore = Store<RunningWorkout>;

export interface RunningProps {
  running: RunningStore;
}

/** Needs no selecting, because the tools never change. */
export const servicesOf = (running: RunningStore): RunningServices => running.get();

const START: ScreenState = {
  sheet: null,
  focusedSetId: null,
  chainNext: null,
  editingSetId: null,
  weightSetId: null,
};

/** All that the three layouts of the running workout draw, and what can be done with it. */
export function useRunningWorkout(workout: LocalWorkout, onFinish: () => void) {
  const { isWide: wide, isLow: low } = useFoldLayout();
  const { bigButtons, system } = useA11y();
  const large = useLargeText() || bigButtons;
  const fixedRest = useFixedRestS();
  const userId = useVandelorix(({ session }) => session?.user.id);
  const canEdit = useWorkout(store => store.canEdit);
  const catalogById = useWorkout(store => store.catalogById);
  const rest = useWorkoutByPriority(store => store.rest);
  const restWindow = useWorkoutByPriority(store => store.restWindow);

  const flow = useCardFlow(workout);
  const cards = useCards(workout, flow.currentId);
  const { views } = cards;
  const current = views.find(view => view.local.id === flow.currentId);
  const totals = workoutTotals(workout, catalogById);
  const planned = workout.exercises.reduce((sum, entry) => sum + workingSetCount(entry), 0);

  const [place] = useState(() => createStore(START));
  const screen = useStoreInTransition(place, state => state);
  const [scroll] = useState(createCardScroll);
  const toast = useToast({ bottom: 8, place: scroll.cover });
  const alone = large && !wide;
  const hints = useWorkoutHints({
    workout,
    flow,
    views,
    totals,
    planned,
    canEdit,
    toast,
    alone,
    wide,
  });
  const tools = useRunningServices({
    flow,
    place,
    toast,
    scroll,
    wide,
    done: hints.done,
    onFinish,
  });

  const canDrag = canEdit && !system.screenReader;
  const reorder = useReorder({
    items: cards.items,
    enabled: canDrag,
    onDrop: tools.actions.drop,
    canJoin: large ? null : (key, target) => canJoin(workout, key, target),
    canPull: !large,
  });

  const { assigned_by_user_id } = workout;
  return {
    ...tools,
    ...cards,
    workout,
    totals,
    planned,
    flow,
    current,
    /** The current exercise, or the last one of a workout that has none. */
    shown: current ?? views.at(-1),
    here: screen,
    rest,
    restWindow,
    /** A done set is corrected during its rest, which then stays in sight. */
    correcting: rest !== null && screen.editingSetId !== null,
    canEdit,
    canDrag,
    fixedRest,
    /** The coach has chosen the intensity. */
    assigned: Boolean(assigned_by_user_id) && assigned_by_user_id !== userId,
    large,
    wide,
    low,
    catalogById,
    reorder,
    hints,
  };
}

/** The workout's exercises as they are drawn: each by itself, and in their supersets. */
function useCards(workout: LocalWorkout, currentId: string | null) {
  const unitSystem = useUnits();
  const catalogById = useWorkout(store => store.catalogById);
  const maximaFor = useWorkoutByPriority(store => store.maximaFor);
  const [viewsOf] = useState(createExerciseViewCache);
  const current = workout.exercises.find(({ id }) => id === currentId);
  const activeSetId = current?.sets.find(set => !set.completed_at)?.id ?? null;
  const views = useMemo(
    () => viewsOf({ workout, catalogById, maxima: maximaFor(workout), activeSetId }),
    [viewsOf, workout, catalogById, maximaFor, activeSetId],
  );
  const groups = useMemo(() => supersets(workout), [workout]);
  const units = useMemo(() => workoutUnits(workout), [workout]);
  /** What can be dragged. */
  const items = useMemo(
    () => reorderItems(units, views),
    // oxlint-disable-next-line react/exhaustive-deps -- the values of the next sets are written in the chosen units
    [units, views, unitSystem],
  );
  return { views, groups, units, items };
}

/** Whether a dragged exercise may join another one; a member of a superset changes to another superset. */
const canJoin = (workout: LocalWorkout, dragged: string, target: string): boolean =>
  supersetOf(workout, dragged)
    ? canMoveToSuperset(workout, dragged, target)
    : canDropJoin(workout, dragged, target);
