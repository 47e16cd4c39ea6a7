import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { type RunningProps, servicesOf } from '@/active-workout/running/useRunningWorkout';
import { useStore } from '@/foundation/store/useStore';
import { useCellEditing } from '@/workout-ui/set/useCellStepper';

/** Room for the buttons at the top and a toast below them; in a low window it lies over the buttons. */
const HEAD = 136;
const LOW_HEAD = 60;

interface ToastAreaProps extends RunningProps {
  style?: StyleProp<ViewStyle>;
}

/**
 * Toasts stand on the bar at the bottom, whatever its height; while somebody types, they stand at the
 * top, because the row that is typed in may be the lowest one.
 */
export function ToastArea({ running, style }: ToastAreaProps) {
  const { bar, toast } = servicesOf(running);
  const bottom = useStore(bar, ({ height }) => height);
  const typing = useCellEditing();
  const low = useStore(running, now => now.low);
  const { top } = useSafeAreaInsets();
  return (
    <View
      pointerEvents="box-none"
      style={[styles.area, style, typing ? { height: top + (low ? LOW_HEAD : HEAD) } : { bottom }]}
    >
      {toast.element}
    </View>
  );
}

const styles = StyleSheet.create({ area: { position: 'absolute', top: 0, left: 0, right: 0 } });
