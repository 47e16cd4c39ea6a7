import { workoutTitle } from '@/coach/athlete/workoutTitle';
import type { WorkoutListItem } from '@/records/workoutRecords';

const PAST_SHOWN = 20;

/** What the coach is about to plan; a copy that the athlete has made may have only the template. */
export interface ChosenWorkout {
  templateId?: string | null;
  title?: string | null;
}

/** The days on which the very same workout is planned already. */
export function alreadyPlannedDays(
  workouts: readonly WorkoutListItem[],
  days: readonly string[],
  { templateId, title }: ChosenWorkout,
): string[] {
  const isSame = (workout: WorkoutListItem) =>
    (Boolean(templateId) && templateId === workout.source_template_id) ||
    (Boolean(title) && title === workoutTitle(workout));
  const taken = workouts.filter(workout => workout.status === 'planned' && isSame(workout));
  return days.filter(day => taken.some(({ scheduled_on: plan }) => plan?.slice(0, 10) === day));
}

/** The latest workouts and plans; one chosen elsewhere comes first when it is older. */
export function workoutsToRepeat(
  workouts: readonly WorkoutListItem[],
  chosenId: string | null,
): WorkoutListItem[] {
  const moment = (workout: WorkoutListItem) => workout.started_at ?? workout.scheduled_on ?? '';
  const latest = workouts
    .filter(({ status }) => status === 'done' || status === 'planned')
    .sort((a, b) => Number(moment(a) < moment(b)) - Number(moment(a) > moment(b)))
    .slice(0, PAST_SHOWN);
  const chosen = workouts.find(({ id }) => id === chosenId);
  return chosen && !latest.includes(chosen) ? [chosen, ...latest] : latest;
}
