import { useCallback } from 'react';
import { Easing, useAnimatedStyle, useSharedValue, withTiming } from 'react-native-reanimated';

const POP = { duration: 550, easing: Easing.bezier(0.25, 1.6, 0.45, 1) };

/** `pop` lets the view grow and turn to its place, from a scale and from an angle in degrees. */
export function usePop() {
  const scale = useSharedValue(1);
  const spin = useSharedValue(0);
  const look = useAnimatedStyle(() => ({
    transform: [{ scale: scale.get() }, { rotate: `${spin.get()}deg` }],
  }));
  const pop = useCallback(
    (from: number, turnedBy: number) => {
      scale.set(from);
      scale.set(withTiming(1, POP));
      spin.set(turnedBy);
      spin.set(withTiming(0, POP));
    },
    [scale, spin],
  );
  return { look, pop };
}
