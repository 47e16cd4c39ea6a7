import { useWorkout } from '@/engine/useWorkout';
import type { LocalWorkout } from '@/records/workoutTypes';
import { doneWorkouts } from '@/training-data/weekStreak';

/** Whether the workout that has just been finished is the diary's very first. */
export function useFirstWorkout({ started_at: start }: LocalWorkout, finished: boolean): boolean {
  return useWorkout(
    ({ history }) =>
      finished &&
      start !== null &&
      history !== undefined &&
      !doneWorkouts(history).some(({ finished_at: end }) => end !== null && end < start),
  );
}
