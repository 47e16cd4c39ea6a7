import { useCallback } from 'react';

import type { RunningWorkout } from '@/active-workout/running/useRunningWorkout';
import { useWorkout } from '@/engine/useWorkout';
import { useHints } from '@/hints/useHints';

const HOLD_HINT = 'workout.rest_hold';

/** The switch of the rest timer as both top bars have it. */
export function useRestSwitch({ actions, hints, toast }: RunningWorkout) {
  const enabled = useWorkout(store => store.restTimerEnabled);
  const setEnabled = useWorkout(store => store.setRestTimerEnabled);
  const { shouldShow, markShown } = useHints();
  const { done } = hints;
  const { show } = toast;
  const { openSheet } = actions;

  const onToggle = useCallback(() => {
    done('workout.rest');
    setEnabled(!enabled);
    if (enabled || !shouldShow(HOLD_HINT)) return;
    show({ message: 'Зажмите часы, чтобы настроить время отдыха.' });
    markShown(HOLD_HINT);
  }, [done, enabled, setEnabled, shouldShow, show, markShown]);
  const onSettings = useCallback(() => {
    done('workout.rest');
    markShown(HOLD_HINT);
    openSheet({ type: 'rest' });
  }, [done, markShown, openSheet]);

  return { enabled, onToggle, onSettings };
}
