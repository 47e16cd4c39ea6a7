import { shiftDay, workoutsBetween } from '@/coach/athlete/athleteDays';
import { workoutTitle } from '@/coach/athlete/workoutTitle';
import type { WorkoutListItem } from '@/records/workoutRecords';

export interface AthletePlannedWorkout {
  id: string;
  title: string;
  /** This coach has planned it. */
  fromCoach: boolean;
  /** The account that has planned it, if it isn't the athlete's own. */
  madeBy: string | null;
  /** How many; 0 when unknown. */
  exercises: number;
}

export interface CoachPlanDay {
  day: string;
  plans: AthletePlannedWorkout[];
  done: { id: string; title: string }[];
}

/** Seven days from `firstDay` on. */
export function planWeek(
  workouts: readonly WorkoutListItem[],
  firstDay: string,
  coachUserId: string | null | undefined,
): CoachPlanDay[] {
  const days = Array.from({ length: 7 }, (_, index) => shiftDay(firstDay, index));
  const found = workoutsBetween(workouts, firstDay, shiftDay(firstDay, 6));
  return days.map(day => {
    const ofDay = found.filter(one => one.day === day).map(({ workout }) => workout);
    const planned = ofDay.filter(({ status }) => status === 'planned');
    const done = ofDay.filter(({ status }) => status === 'done');
    return {
      day,
      plans: planned.map(workout => ({
        id: workout.id,
        title: workoutTitle(workout),
        fromCoach: Boolean(coachUserId) && workout.assigned_by_user_id === coachUserId,
        madeBy: workout.assigned_by_user_id,
        exercises: workout.exercise_count || 0,
      })),
      done: done.map(workout => ({ id: workout.id, title: workoutTitle(workout) })),
    };
  });
}
