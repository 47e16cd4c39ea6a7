import { finishedWorkouts } from '@/foundation/language/planDays';
import type { WorkoutListItem } from '@/records/workoutRecords';

/** How many earlier workouts can be repeated, and tell what was lifted last time. */
const RECENT = 6;

export const recentWorkouts = (history: readonly WorkoutListItem[]): WorkoutListItem[] =>
  finishedWorkouts(history).slice(0, RECENT);
