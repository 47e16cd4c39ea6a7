import { nextSteps } from '@/active-workout/running/actions/nextSteps';
import type { RunningStore, RunningWorkout } from '@/active-workout/running/useRunningWorkout';
import { useFactsLater } from '@/foundation/store/useFacts';

/**
 * What the user can do next, worked out a moment later: a rest begins with a tick, which must be
 * drawn first.
 */
export function useNextSteps(running: RunningStore) {
  return useFactsLater(running, stepsOf);
}

function stepsOf(running: RunningWorkout) {
  const { flow, here } = running;
  return nextSteps({
    ...running,
    currentId: flow.currentId,
    chainNext: here.chainNext,
    focusedSetId: here.focusedSetId,
  });
}
