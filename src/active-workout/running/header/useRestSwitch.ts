import type { RunningStore } from '@/active-workout/running/useRunningWorkout';
import { useWorkout } from '@/engine/useWorkout';
import { useHints } from '@/hints/useHints';

const HOLD_HINT = 'workout.rest_hold';

/** The switch of the rest timer as both top bars have it. */
export function useRestSwitch(running: RunningStore) {
  const enabled = useWorkout(store => store.restTimerEnabled);
  const setEnabled = useWorkout(store => store.setRestTimerEnabled);
  const { shouldShow, markShown } = useHints();
  return {
    enabled,
    onToggle() {
      const { hints, toast } = running.get();
      hints.done('workout.rest');
      setEnabled(!enabled);
      if (enabled || !shouldShow(HOLD_HINT)) return;
      toast.show({ message: 'Зажмите часы, чтобы настроить время отдыха.' });
      markShown(HOLD_HINT);
    },
    onSettings() {
      const { hints, actions } = running.get();
      hints.done('workout.rest');
      markShown(HOLD_HINT);
      actions.openSheet({ type: 'rest' });
    },
  };
}
