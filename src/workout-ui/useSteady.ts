import { useEffect, useRef, useState } from 'react';

import { sameContent } from '@/foundation/store/sameContent';
import { touchTime } from '@/foundation/touchPlace';
import { isCellOpen } from '@/workout-ui/set/cellStepperStore';

const CALM_MS = 3000;
const LOOK_MS = 250;

/**
 * Holds back a value that moves things on the screen until nobody has touched or typed for a while,
 * nor holds it back for a reason of the caller's own.
 */
export function useSteady<T>(next: T, isHeld = () => false): T {
  const [kept, setKept] = useState(next);
  const latest = useRef({ next, isHeld });
  useEffect(() => void (latest.current = { next, isHeld }));

  const waits = !sameContent(kept, next);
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
