import { useEffect, useRef, useState } from 'react';

import { isDeepEqual } from '@/foundation/store/isDeepEqual';
import { touchTime } from '@/foundation/touchPlace';
import { isCellOpen } from '@/workout-ui/set/cellStepperStore';

const CALM_MS = 3000;
const LOOK_MS = 250;

/**
 * Delays a value that moves things on the screen until nobody has touched or typed for a while and
 * `isHeld` is false.
 */
export function useValueWhenIdle<T>(next: T, isHeld = () => false): T {
  const [kept, setKept] = useState(next);
  const latest = useRef({ next, isHeld });
  useEffect(() => void (latest.current = { next, isHeld }));

  const waits = !isDeepEqual(kept, next);
  useEffect(() => {
    if (!waits) return undefined;
    return whenCalm(
      () => setKept(latest.current.next),
      () => latest.current.isHeld(),
    );
  }, [waits]);
  return kept;
}

/** Returns the function that ends the waiting. */
function whenCalm(action: () => void, isHeld: () => boolean): () => void {
  let since = performance.now();
  const timer = setInterval(() => {
    if (isCellOpen() || isHeld()) since = performance.now();
    if (performance.now() - Math.max(since, touchTime()) < CALM_MS) return;
    clearInterval(timer);
    action();
  }, LOOK_MS);
  return () => clearInterval(timer);
}
