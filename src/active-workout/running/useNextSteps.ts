import { nextSteps } from '@/active-workout/running/actions/nextSteps';
import type { RunningWorkout } from '@/active-workout/running/useRunningWorkout';
import { useWorkout } from '@/engine/useWorkout';

/** Only who shows the next steps works them out: the cards don't wait for them. */
export function useNextSteps({ workout, views, flow, here, canEdit }: RunningWorkout) {
  const rest = useWorkout(store => store.rest);
  const restWindow = useWorkout(store => store.restWindow);
  const { currentId } = flow;
  const { chainNext, focusedSetId } = here;
  return nextSteps({
    workout,
    views,
    currentId,
    rest,
    restWindow,
    chainNext,
    focusedSetId,
    canEdit,
  });
}
