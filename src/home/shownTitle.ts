import { typo } from '@/foundation/language/russian';
import type { WorkoutListItem } from '@/records/workoutRecords';
import type { WorkoutGlance } from '@/training-data/weekGlance';
import { summaryTitle } from '@/training-data/workoutTitles';

/** Without a title of its own a workout is called by what it trains, once that is known. */
export function shownTitle(workout: WorkoutListItem, glance?: WorkoutGlance): string {
  return typo(workout.title?.trim() || glance?.title || summaryTitle(workout));
}
