import type { RunningWorkout } from '@/active-workout/running/useRunningWorkout';
import { useWorkout } from '@/engine/useWorkout';

/** A done set is being corrected while its rest runs: the rest stays in sight. */
export function useCorrecting({ here }: RunningWorkout): boolean {
  const rests = useWorkout(store => store.rest !== null);
  return rests && here.editingSetId !== null;
}
