import { getWorkoutWorkoutsWorkoutIdGet } from '@/api/operations';
import type { WorkoutDetail } from '@/records/workoutRecords';

/** How long to wait for the server; what is recorded here reaches it later anyway. */
const PATIENCE_MS = 3000;

/** Whether the athlete has taken the led workout over, as far as the server tells in time. */
export function isTakenOver(
  workoutId: string,
  ask: (
    id: string,
  ) => Promise<Pick<WorkoutDetail, 'status' | 'lead'>> = getWorkoutWorkoutsWorkoutIdGet,
): Promise<boolean> {
  return new Promise(resolve => {
    const timer = setTimeout(resolve, PATIENCE_MS, false);
    ask(workoutId)
      .then(
        ({ status, lead }) => resolve(status === 'done' || lead?.coach === false),
        () => resolve(false),
      )
      .finally(() => clearTimeout(timer));
  });
}
