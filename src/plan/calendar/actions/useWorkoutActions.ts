import { useCallback, useContext, useState } from 'react';

import { useWorkout, WorkoutContext } from '@/engine/useWorkout';
import { confirmAction } from '@/foundation/ui/sheet/confirmActionService';
import { useSheet } from '@/foundation/ui/sheet/useSheet';
import { removePlan } from '@/plan/calendar/actions/planRemovalActions';
import type { WorkoutListItem } from '@/records/workoutRecords';
import { useMayRemoveRecord } from '@/session/useMayRemoveRecord';
import { summaryTitle } from '@/training-data/workoutTitles';

/** The sheet with what can be done with a workout, and the deleting of plans. */
export function useWorkoutActions(diary: string | null, tell: (failure: string) => void) {
  const store = useContext(WorkoutContext);
  const runningId = useWorkout(({ active }) => active?.id);
  const sheet = useSheet();
  const [target, setTarget] = useState<WorkoutListItem | null>(null);
  const isRemovable = useMayRemoveRecord(target?.assigned_by_user_id);

  const { open } = sheet;
  const show = useCallback(
    (workout: WorkoutListItem) => {
      setTarget(workout);
      open();
    },
    [open],
  );

  async function remove(workout: WorkoutListItem) {
    // Another diary may have been opened while the question was open.
    if (!store || workout.profile_id !== diary) return;
    tell('');
    tell(await removePlan(workout, store.get));
  }
  const canDelete = target?.status === 'planned' && target.id !== runningId && isRemovable;
  return {
    show,
    workout: target,
    sheet: { ...sheet.props, visible: sheet.props.visible && target?.profile_id === diary },
    close: sheet.close,
    /** Null unless the workout is a plan that may be deleted. */
    askDelete: canDelete
      ? () =>
          confirmAction(
            `Удалить «${summaryTitle(target)}» из плана?`,
            'Удалить',
            () => void remove(target),
          )
      : null,
  };
}
