import { asResponse } from '@/active-workout/workoutTitle';
import { useWorkout } from '@/engine/useWorkout';
import type { LocalWorkout } from '@/engine/workoutTypes';
import { workoutDayKey } from '@/foundation/days';
import { NBSP } from '@/foundation/russian';
import { useSaveAsSet } from '@/sets/useSaveAsSet';
import { dayMonth } from '@/training-data/planDays';
import { autoTitle, copyableTitle } from '@/training-data/workoutTitles';

/** Offers to keep a finished workout as an own set. */
export function useSaveWorkout(record: LocalWorkout) {
  const templates = useWorkout(store => store.templates);
  const catalogById = useWorkout(store => store.catalogById);
  const { canSave, open, element } = useSaveAsSet();
  return {
    offered: canSave(record.exercises),
    element,
    open() {
      const name = copyableTitle(record, templates) ?? autoTitle(record.exercises, catalogById);
      const day = dayMonth(workoutDayKey(asResponse(record)));
      open(record.exercises, name, `из${NBSP}тренировки ${day}`);
    },
  };
}
