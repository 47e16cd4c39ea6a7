import { type ComponentRef, useCallback, useRef } from 'react';
import type { View } from 'react-native';

/** The frame of a pager, and what it calls when a finger begins to turn its pages. A phone has no clicks to hold back. */
export function useSwipeFrame() {
  const frame = useRef<ComponentRef<typeof View>>(null);
  const swiped = useRef(false);
  const markSwipe = useCallback(() => void (swiped.current = true), []);
  return { frame, markSwipe };
}
