import { useCallback, useMemo } from 'react';
import type { LayoutChangeEvent } from 'react-native';
import { type PanGestureConfig, usePanGesture } from 'react-native-gesture-handler';
import { cancelAnimation, type SharedValue, useSharedValue } from 'react-native-reanimated';

import type { PageDrag } from '@/foundation/pageSwipe';
import { fingerIsUsed } from '@/platform/mouseScrolling';

const UPRIGHT: [number, number] = [-12, 12];

/**
 * Pass functions that stay the same from one drawing to the next, because new ones set the gesture
 * up again.
 */
interface PageSwipe {
  /** What the finger moves; a drag stops its slide. */
  position: SharedValue<number>;
  /** Sideways travel after which the drag takes the touch from what lies under the finger. */
  activation: number;
  /** Worklet: the position for a drag, also beyond the last page. */
  follow: (drag: PageDrag) => number;
  /** Worklet: the finger has left; `pageTurn` tells where that leads. */
  onRelease: (drag: PageDrag) => void;
  /** Worklet. */
  onStart?: () => void;
}

/** Lets pages follow the finger sideways without the script thread; up and down stay with the scroll. */
export function usePageSwipe({ position, activation, follow, onRelease, onStart }: PageSwipe) {
  const width = useSharedValue(0);
  const start = useSharedValue(0);
  const held = useSharedValue(false);

  // A new configuration would let go of a page that the finger holds.
  const config = useMemo(() => {
    const dragOf = (event: { translationX: number; velocityX: number; canceled?: boolean }) => {
      'worklet';
      return {
        start: start.get(),
        travel: event.translationX,
        velocity: event.velocityX,
        width: width.get(),
        canceled: event.canceled ?? false,
      };
    };
    return {
      enabled: fingerIsUsed,
      maxPointers: 1,
      activeOffsetX: [-activation, activation],
      failOffsetY: UPRIGHT,
      onActivate: () => {
        'worklet';
        cancelAnimation(position);
        start.set(position.get());
        held.set(true);
        onStart?.();
      },
      onUpdate: event => {
        'worklet';
        if (width.get() > 0) position.set(follow(dragOf(event)));
      },
      onDeactivate: event => {
        'worklet';
        held.set(false);
        onRelease(dragOf(event));
      },
    } satisfies PanGestureConfig as PanGestureConfig;
  }, [position, activation, follow, onRelease, onStart, width, start, held]);
  const gesture = usePanGesture(config);

  /** Worklet: puts the pages elsewhere at once. True when a finger holds them: it goes on from there. */
  const jump = useCallback(
    (to: number): boolean => {
      'worklet';
      start.set(start.get() + to - position.get());
      position.set(to);
      return held.get();
    },
    [position, start, held],
  );

  const onLayout = useCallback(
    (event: LayoutChangeEvent) => width.set(event.nativeEvent.layout.width),
    [width],
  );
  return { gesture, width, jump, onLayout };
}
