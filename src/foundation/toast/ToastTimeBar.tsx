import { useEffect } from 'react';
import { StyleSheet } from 'react-native';
import Animated, {
  Easing,
  ReduceMotion,
  useAnimatedStyle,
  useSharedValue,
  withTiming,
} from 'react-native-reanimated';

import { useTheme } from '@/foundation/theme/useTheme';

/**
 * Shows how much time is left to take something back. It moves under reduced motion too, because it
 * tells something.
 */
export function ToastTimeBar({ duration }: { duration: number }) {
  const { colors } = useTheme();
  const passed = useSharedValue(0);
  useEffect(() => {
    passed.set(
      withTiming(1, { duration, easing: Easing.linear, reduceMotion: ReduceMotion.Never }),
    );
  }, [duration, passed]);
  // Moved out of the card instead of narrowed: nothing has to be laid out while it runs.
  const style = useAnimatedStyle(() => ({
    transform: [{ translateX: `${-100 * passed.get()}%` }],
  }));
  return <Animated.View style={[styles.bar, { backgroundColor: colors.muted }, style]} />;
}

const styles = StyleSheet.create({
  bar: {
    position: 'absolute',
    left: 0,
    right: 0,
    bottom: 0,
    height: 3,
    borderTopRightRadius: 2,
    borderBottomRightRadius: 2,
  },
});
