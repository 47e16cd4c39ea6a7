import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';

import type { RunningProps } from '@/active-workout/running/useRunningWorkout';
import { useStore } from '@/foundation/store/useStore';

interface ToastAreaProps extends RunningProps {
  style?: StyleProp<ViewStyle>;
}

/** Toasts stand on the bar at the bottom, whatever its height. */
export function ToastArea({ running, style }: ToastAreaProps) {
  const { bar, toast } = running.get();
  const bottom = useStore(bar, ({ height }) => height);
  return (
    <View pointerEvents="box-none" style={[styles.area, style, { bottom }]}>
      {toast.element}
    </View>
  );
}

const styles = StyleSheet.create({ area: { position: 'absolute', top: 0, left: 0, right: 0 } });
