import { useRouter } from 'expo-router';
import { startTransition, useContext, useMemo, useState } from 'react';

import { reorderItems } from '@/active-workout/drag/dropGeometry';
import { useReorder } from '@/active-workout/drag/useReorder';
import { createCardScroll } from '@/active-workout/running/actions/cardScrollService';
import { createRunningActions } from '@/active-workout/running/actions/runningActions';
import type { Place } from '@/active-workout/running/actions/runningTypes';
import { createExerciseViews } from '@/active-workout/running/exerciseViews';
import { useCardFlow } from '@/active-workout/running/useCardFlow';
import { useWorkoutHints } from '@/active-workout/running/useWorkoutHints';
import { useWorkout, useWorkoutByPriority, WorkoutContext } from '@/engine/useWorkout';
import { useA11y, useLargeText } from '@/foundation/settings/useA11y';
import { useFixedRestS, useUnits } from '@/foundation/settings/useAppSettings';
import { createStore, type Store } from '@/foundation/store/store';
import { useAsStore } from '@/foundation/store/useAsStore';
import { useStoreByPriority } from '@/foundation/store/useStoreByPriority';
import { useToast } from '@/foundation/toast/useToast';
import { useFoldLayout } from '@/foundation/useFoldLayout';
import type { LocalWorkout } from '@/records/workoutTypes';
import { useVandelorix } from '@/session/useVandelorix';
import { workingSetCount } from '@/training-data/workout/localWorkout';
import { canDropJoin, canMoveToSuperset } from '@/training-data/workout/regroup';
import { supersetOf, supersets, workoutUnits } from '@/training-data/workout/supersets';
import { workoutTotals } from '@/training-data/workout/workoutTotals';

const START: Place = {
  sheet: null,
  focusedSetId: null,
  chainNext: null,
  editingSetId: null,
  weightSetId: null,
};

export type RunningWorkout = ReturnType<typeof useRunningWorkout>;

/**
 * Each block of the screen selects what it shows, so that a tick draws only what it changes. The
 * last four of its members never change and can just be taken.
 */
export type RunningStore = Store<RunningWorkout>;

export interface RunningProps {
  running: RunningStore;
}

/** All that the three layouts of the running workout draw, and what can be done with it. */
export function useRunningWorkout(workout: LocalWorkout, onFinish: () => void) {
  const unitSystem = useUnits();
  const { isWide: wide, isLow: low } = useFoldLayout();
  const { bigButtons, system } = useA11y();
  const large = useLargeText() || bigButtons;

  const flow = useCardFlow(workout);
  const [place] = useState(() => createStore(START));
  const here = useStoreByPriority(place, state => state);
  const toast = useToast({ bottom: 8 });

  const userId = useVandelorix(({ session }) => session?.user.id);
  const fixedRest = useFixedRestS();
  const canEdit = useWorkout(store => store.canEdit);
  const catalogById = useWorkout(store => store.catalogById);
  const rest = useWorkoutByPriority(store => store.rest);
  const restWindow = useWorkoutByPriority(store => store.restWindow);
  const { currentId } = flow;
  const views = useViews(workout, currentId);
  const groups = useMemo(() => supersets(workout), [workout]);
  const units = useMemo(() => workoutUnits(workout), [workout]);
  const items = useMemo(
    () => reorderItems(units, views),
    // oxlint-disable-next-line react/exhaustive-deps -- the values of the next sets are written in the chosen units
    [units, views, unitSystem],
  );
  const totals = workoutTotals(workout, catalogById);
  const planned = workout.exercises.reduce((sum, entry) => sum + workingSetCount(entry), 0);
  const current = views.find(view => view.local.id === currentId);

  const hints = useWorkoutHints({
    workout,
    flow,
    views,
    totals,
    planned,
    canEdit,
    toast,
    alone: large && !wide,
    wide,
  });

  const router = useRouter();
  const store = useContext(WorkoutContext);
  const drawn = useAsStore({ flow, wide, done: hints.done });
  const [{ actions, scroll, bar }] = useState(() => {
    if (!store) throw new Error('A running workout needs the workout store');
    const scroll = createCardScroll();
    const actions = createRunningActions({
      workout: store.get,
      flow: () => drawn.get().flow,
      place,
      scroll,
      toast: toast.show,
      done: hint => drawn.get().done(hint),
      open: router.push,
      isPhone: () => !drawn.get().wide,
      follow: startTransition,
      onFinish,
    });
    /** A store of its own, because only toasts need the bar's height. */
    return { actions, scroll, bar: createStore({ height: 0 }) };
  });

  const canDrag = canEdit && !system.screenReader;
  const reorder = useReorder({
    items,
    enabled: canDrag,
    onDrop: actions.drop,
    canJoin: large
      ? null
      : (key, target) =>
          (supersetOf(workout, key) ? canMoveToSuperset : canDropJoin)(workout, key, target),
    canPull: !large,
  });
  const { assigned_by_user_id } = workout;
  return {
    workout,
    views,
    groups,
    units,
    items,
    totals,
    planned,
    flow,
    current,
    /** The current exercise, or the last one of a workout that has none. */
    shown: current ?? views.at(-1),
    here,
    rest,
    restWindow,
    /** A done set is corrected during its rest, which then stays in sight. */
    correcting: rest !== null && here.editingSetId !== null,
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
    toast,
    scroll,
    bar,
    actions,
  };
}

function useViews(workout: LocalWorkout, currentId: string | null) {
  const catalogById = useWorkout(store => store.catalogById);
  const oneRms = useWorkoutByPriority(store => store.oneRms);
  const recordBars = useWorkoutByPriority(store => store.recordBars);
  const [viewsOf] = useState(createExerciseViews);
  const current = workout.exercises.find(({ id }) => id === currentId);
  const activeSetId = current?.sets.find(set => !set.completed_at)?.id ?? null;
  return useMemo(
    () => viewsOf({ workout, catalogById, oneRms, recordBars, activeSetId }),
    [viewsOf, workout, catalogById, oneRms, recordBars, activeSetId],
  );
}
