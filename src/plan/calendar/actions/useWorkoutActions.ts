import { useCallback, useState } from 'react';

import { useWorkout } from '@/engine/useWorkout';
import { workoutService } from '@/engine/workoutService';
import { confirmAction } from '@/foundation/ui/sheet/confirmActionService';
import { useSheet } from '@/foundation/ui/sheet/useSheet';
import type { WorkoutListItem } from '@/records/workoutRecords';
import { useMayRemoveRecord } from '@/session/useMayRemoveRecord';
import { summaryTitle } from '@/training-data/workoutTitles';

const { planRemoval } = workoutService;

/** The sheet with what can be done with a workout, and the deleting of plans. */
export function useWorkoutActions(diary: string | null, tell: (failure: string) => void) {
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

  async function remove(plan: WorkoutListItem) {
    tell('');
    const failure = await planRemoval.removeIfOnline(plan.id, plan);
    if (failure) tell(failure); // A success must not wipe out what has failed since.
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
