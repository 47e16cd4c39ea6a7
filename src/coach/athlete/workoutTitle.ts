import { summaryTitle } from '@/training-data/workoutTitles';

interface Titled {
  title?: string | null;
  computed_title?: string | null;
}

/** What every coach screen calls a workout. One argument, so that it can be handed to `map`. */
export function workoutTitle(workout: Titled): string {
  return summaryTitle(workout);
}
