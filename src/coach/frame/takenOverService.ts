import { getWorkoutWorkoutsWorkoutIdGet } from '@/api/operations';
import type { WorkoutDetail } from '@/records/workoutRecords';

/** How long to wait for the server; what is recorded here reaches it later anyway. */
const PATIENCE_MS = 3000;

type Ask = (id: string) => Promise<Pick<WorkoutDetail, 'status' | 'lead'>>;

/** Whether the athlete has taken the led workout over, as far as the server tells in time. */
export function isTakenOver(
  workoutId: string,
  ask: Ask = getWorkoutWorkoutsWorkoutIdGet,
): Promise<boolean> {
  const answer = ask(workoutId).then(
    ({ status, lead }) => status === 'done' || lead?.coach === false,
    () => false,
  );
  const late = new Promise<boolean>(resolve => setTimeout(resolve, PATIENCE_MS, false));
  return Promise.race([answer, late]);
}
