import { typo } from '@/foundation/language/russian';
import type { WorkoutListItem } from '@/records/workoutRecords';
import type { WorkoutGlance } from '@/training-data/weekGlance';
import { summaryTitle } from '@/training-data/workoutTitles';

/** What a workout is called wherever it is named. */
export function shownTitle(workout: WorkoutListItem, glance?: WorkoutGlance): string {
  return typo(summaryTitle(workout, glance?.title ?? undefined));
}
