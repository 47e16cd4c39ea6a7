import { asResponse } from '@/active-workout/summary/workoutTitle';
import { useWorkout } from '@/engine/useWorkout';
import { dateOf, workoutDayKey } from '@/foundation/language/days';
import { typo } from '@/foundation/language/russian';
import type { LocalWorkout } from '@/records/workoutTypes';
import { useSaveAsSet } from '@/sets/own/useSaveAsSet';
import { autoTitle, copyableTitle } from '@/training-data/workoutTitles';

/** Offers to save a finished workout as the user's own template. */
export function useSaveWorkoutAsTemplate(record: LocalWorkout) {
  const templates = useWorkout(store => store.templates);
  const catalogById = useWorkout(store => store.catalogById);
  const { canSave, open, element } = useSaveAsSet();
  return {
    offered: canSave(record.exercises),
    element,
    open() {
      const name = copyableTitle(record, templates) ?? autoTitle(record.exercises, catalogById);
      const day = dateOf(workoutDayKey(asResponse(record)));
      open(record.exercises, name, typo(`из тренировки ${day}`));
    },
  };
}
