import { summaryTitle } from '@/training-data/workoutTitles';

interface Titled {
  title?: string | null;
  computed_title?: string | null;
}

/** Whose plan it is, as the coach `userId` speaks of it. */
export function authorOf(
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
