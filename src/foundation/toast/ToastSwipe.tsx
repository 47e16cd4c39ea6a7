import { type ReactNode, useEffect, useRef } from 'react';
import { useWindowDimensions } from 'react-native';
import { GestureDetector, usePanGesture } from 'react-native-gesture-handler';
import Animated, {
  Easing,
  useAnimatedStyle,
  useSharedValue,
  withTiming,
} from 'react-native-reanimated';

import { useReduceMotion } from '@/foundation/settings/useA11y';
import { motionMs } from '@/foundation/theme/palettes';
import { toastSwipeExit } from '@/foundation/toast/toastSlot';

const MOVE_MS = 180;
const EASE_OUT = Easing.out(Easing.cubic);

interface ToastSwipeProps {
  /** The toast's distance from the edge of the window. */
  margin: number;
  /** Called when the toast begins to fly out. */
  onLeave: () => void;
  onLeft: () => void;
  children: ReactNode;
}

export function ToastSwipe({ margin, onLeave, onLeft, children }: ToastSwipeProps) {
  const { width } = useWindowDimensions();
  const duration = motionMs(MOVE_MS, useReduceMotion());
  const x = useSharedValue(0);
  const touched = useRef({ x: 0, y: 0 });
  const flight = useRef<ReturnType<typeof setTimeout>>(undefined);
  useEffect(() => () => clearTimeout(flight.current), []);

  const swipe = usePanGesture({
    disableReanimated: true,
    maxPointers: 1,
    activeOffsetX: [-16, 16],
    failOffsetY: [-12, 12],
    onBegin: event => {
      touched.current = { x: event.absoluteX, y: event.absoluteY };
    },
    onUpdate: event => {
      if (flight.current === undefined) x.set(event.translationX);
    },
    onDeactivate: event => {
      if (flight.current !== undefined) return;
      const exit = event.canceled
        ? 0
        : toastSwipeExit(
            event.absoluteX - touched.current.x,
            event.absoluteY - touched.current.y,
            width + margin,
          );
      x.set(duration === 0 ? exit : withTiming(exit, { duration, easing: EASE_OUT }));
      if (exit === 0) return;
      onLeave();
      flight.current = setTimeout(onLeft, duration);
    },
  });

  const style = useAnimatedStyle(() => ({ transform: [{ translateX: x.get() }] }));
  return (
    <GestureDetector gesture={swipe} touchAction="pan-y">
      <Animated.View style={style}>{children}</Animated.View>
    </GestureDetector>
  );
}
