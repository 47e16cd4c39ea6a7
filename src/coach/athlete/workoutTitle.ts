import type { WorkoutListItem } from '@/records/workoutRecords';
import { summaryTitle } from '@/training-data/workoutTitles';

interface Titled {
  title?: string | null;
  computed_title?: string | null;
}

/** A coach has led a workout that nobody had planned: then the athlete didn't do it by himself. */
export const isLedUnplanned = (
  workout: Pick<WorkoutListItem, 'status' | 'lead' | 'scheduled_on' | 'assigned_by_user_id'>,
): boolean =>
  workout.status !== 'planned' &&
  workout.lead?.coach === true &&
  !workout.scheduled_on &&
  !workout.assigned_by_user_id;

/** Whose plan it is, in words for the coach `userId`. */
export function authorText(
  assignedBy: string | null | undefined,
  userId: string | null | undefined,
  female: boolean,
): string {
  if (!assignedBy) return female ? 'сама' : 'сам';
  return assignedBy === userId ? 'от вас' : 'от тренера';
}

/** What every coach screen calls a workout. One argument, so that it can be handed to `map`. */
export function workoutTitle(workout: Titled): string {
  return summaryTitle(workout);
}
