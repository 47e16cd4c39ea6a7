import { latestWorkouts } from '@/coach/athlete/athleteDays';
import { authorText, isLedUnplanned, workoutTitle } from '@/coach/athlete/workoutTitle';
import { isMissedPlan } from '@/foundation/language/planDays';
import { setsWord } from '@/foundation/language/russian';
import type { WorkoutListItem } from '@/records/workoutRecords';
import { workoutSeconds } from '@/training-data/weekStreak';

const MAX_ROWS = 30;

/** A workout that the athlete has done, or a plan that he has missed. */
export interface CoachResultRow {
  id: string;
  day: string;
  title: string;
  /** May be empty. */
  line: string;
  kind: 'done' | 'missed';
}

/** Newest day first. `today` is the local day key, `female` the athlete. */
export function resultRows(
  workouts: readonly WorkoutListItem[],
  today: string,
  coachUserId: string | null | undefined,
  female: boolean,
): CoachResultRow[] {
  const results = workouts.filter(
    workout => workout.status === 'done' || isMissedPlan(workout, today),
  );
  return latestWorkouts(results, MAX_ROWS).map(({ workout, day }) => {
    const done = workout.status === 'done';
    return {
      id: workout.id,
      day,
      title: workoutTitle(workout),
      line: done ? doneLine(workout, coachUserId, female) : 'не сделана — была в плане',
      kind: done ? 'done' : 'missed',
    };
  });
}

function doneLine(
  workout: WorkoutListItem,
  coachUserId: string | null | undefined,
  female: boolean,
): string {
  const { completed_sets: sets, assigned_by_user_id: coach } = workout;
  const minutes = minutesOf(workout);
  const parts = [];
  if (sets) parts.push(`${sets} ${setsWord(sets)}`);
  if (minutes) parts.push(`${minutes} мин`);
  const author = authorText(coach, coachUserId, female);
  if (isLedUnplanned(workout)) parts.push('без плана');
  else if (!coach) parts.push(`${author}, без плана от вас`);
  else if (coach !== coachUserId) parts.push(author);
  return parts.join(' · ');
}

/** Whole minutes from the start to the end; null where they are unknown or make no sense. */
export function minutesOf(
  workout: Pick<WorkoutListItem, 'started_at' | 'finished_at'>,
): number | null {
  const seconds = workoutSeconds(workout);
  return seconds && Math.round(seconds / 60);
}
