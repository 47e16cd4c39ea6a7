import type { RunningStore } from '@/active-workout/running/useRunningWorkout';
import { useStore } from '@/foundation/store/useStore';

/** True while a done set is corrected during its rest, which then stays in sight. */
export function useCorrecting(running: RunningStore): boolean {
  return useStore(running, ({ rest, here }) => rest !== null && here.editingSetId !== null);
}
