import { useState } from 'react';
import { type NativeScrollEvent, type NativeSyntheticEvent, ScrollView } from 'react-native';

import { MovingValue } from './movingValue';
import { MovingView } from './MovingView';
import { isStill } from './paths';

/**
 * What the app uses of the animation library, for browsers. The library itself is a sixth of the
 * whole script there, brings a second thread that browsers don't have, and runs at every start.
 */
export { useAnimatedStyle } from './MovingView';
export {
  Easing,
  Extrapolation,
  interpolate,
  ReduceMotion,
  withDelay,
  withSpring,
  withTiming,
} from './paths';

export default { View: MovingView, ScrollView };

export function useSharedValue<T>(first: T): MovingValue<T> {
  const [value] = useState(() => new MovingValue(first));
  return value;
}

export const cancelAnimation = (value: { cancel: () => void }): void => value.cancel();

export const useReducedMotion = (): boolean => useState(() => isStill())[0];

export const useAnimatedScrollHandler =
  (onScroll: (event: NativeScrollEvent) => void) =>
  ({ nativeEvent }: NativeSyntheticEvent<NativeScrollEvent>) =>
    onScroll(nativeEvent);

/** Gestures run on the same thread as everything else. */
export function scheduleOnRN<Args extends unknown[]>(run: (...args: Args) => void, ...args: Args) {
  queueMicrotask(() => run(...args));
}
