import { useRouter } from 'expo-router';
import { startTransition, useContext, useState } from 'react';

import type { CardScroll } from '@/active-workout/running/actions/cardScrollService';
import { createRunningActions } from '@/active-workout/running/actions/runningActions';
import type {
  ScreenState,
  RunningActionInputs,
} from '@/active-workout/running/actions/runningTypes';
import type { CardFlow } from '@/active-workout/running/useCardFlow';
import { WorkoutContext } from '@/engine/useWorkout';
import { createStore, type Store } from '@/foundation/store/store';
import { useAsStore } from '@/foundation/store/useAsStore';
import type { ToastHandle } from '@/foundation/toast/useToast';

/** What the screen works with. It is made once and never changes. */
export interface RunningServices {
  actions: ReturnType<typeof createRunningActions>;
  scroll: CardScroll;
  toast: ToastHandle;
  /** The bar at the bottom, on which the toasts stand. */
  bar: Store<{ height: number }>;
}

interface ToolInputs extends Pick<RunningActionInputs, 'done' | 'onFinish'> {
  flow: CardFlow;
  place: Store<ScreenState>;
  toast: ToastHandle;
  scroll: CardScroll;
  wide: boolean;
}

export function useRunningServices(inputs: ToolInputs) {
  const { flow, place, toast, scroll, wide, done, onFinish } = inputs;
  const router = useRouter();
  const workouts = useContext(WorkoutContext);
  // The actions read what was drawn last.
  const drawn = useAsStore({ flow, wide, done });
  const [tools] = useState((): RunningServices => {
    if (!workouts) throw new Error('A running workout needs the workout store');
    const actions = createRunningActions({
      workout: workouts.get,
      flow: () => drawn.get().flow,
      screen: place,
      scroll,
      toast: toast.show,
      done: hint => drawn.get().done(hint),
      open: router.push,
      isPhone: () => !drawn.get().wide,
      follow: startTransition,
      onFinish,
    });
    return { actions, scroll, toast, bar: createStore({ height: 0 }) };
  });
  return tools;
}
