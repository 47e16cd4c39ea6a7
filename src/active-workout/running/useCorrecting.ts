import type { RunningStore } from '@/active-workout/running/useRunningWorkout';
import { useStore } from '@/foundation/store/useStore';

/** A done set is being corrected while its rest runs: the rest stays in sight. */
export function useCorrecting(running: RunningStore): boolean {
  return useStore(running, ({ rest, here }) => rest !== null && here.editingSetId !== null);
}
