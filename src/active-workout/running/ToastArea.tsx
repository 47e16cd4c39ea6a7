import type { StyleProp, ViewStyle } from 'react-native';

import { type RunningProps, servicesOf } from '@/active-workout/running/useRunningWorkout';
import { ToastFrame } from '@/active-workout/ToastFrame';
import { useStore } from '@/foundation/store/useStore';

interface ToastAreaProps extends RunningProps {
  style?: StyleProp<ViewStyle>;
}

/** Toasts stand on the bar at the bottom, whatever its height. */
export function ToastArea({ running, style }: ToastAreaProps) {
  const { bar, toast } = servicesOf(running);
  const bottom = useStore(bar, ({ height }) => height);
  const low = useStore(running, now => now.low);
  return (
    <ToastFrame bottom={bottom} low={low} style={style}>
      {toast.element}
    </ToastFrame>
  );
}
