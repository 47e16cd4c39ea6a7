import { useCallback, useRef } from 'react';
import type { ViewInstance } from 'react-native';

const POP = { duration: 550, easing: 'cubic-bezier(0.25, 1.6, 0.45, 1)' };

/** The browser moves it by itself: step by step, the page would be drawn thirty times after each tick. */
export function usePop() {
  const node = useRef<ViewInstance>(null);
  const pop = useCallback((from: number, turnedBy: number) => {
    const element = node.current as unknown as HTMLElement | null;
    const start = `scale(${from}) rotate(${turnedBy}deg)`;
    element?.animate({ transform: [start, 'scale(1) rotate(0deg)'] }, POP);
  }, []);
  return { node, look: undefined, pop };
}
