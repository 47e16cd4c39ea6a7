import { useEffect, useRef, useState } from 'react';

import { sameContent } from '@/foundation/store/sameContent';
import { touchTime } from '@/foundation/touchPlace';
import { isCellOpen } from '@/workout-ui/set/cellStepperStore';

const CALM_MS = 3000;
const LOOK_MS = 250;

/**
 * For a value that moves what is on the screen: the next one waits until nobody has touched or typed
 * for a while and nothing covers the screen. With another scene everything moves anyway, so it comes
 * at once.
 */
export function useSteady<T>(next: T, scene = '', covered = false): T {
  const [kept, setKept] = useState({ value: next, scene });
  if (kept.scene !== scene) setKept({ value: next, scene });
  const latest = useRef(next);
  useEffect(() => void (latest.current = next));

  const waits = !covered && !sameContent(kept.value, next);
  useEffect(
    () =>
      waits
        ? whenCalm(() => setKept(({ scene: now }) => ({ value: latest.current, scene: now })))
        : undefined,
    [waits],
  );
  return kept.value;
}

/** Returns the function that ends the waiting. */
function whenCalm(action: () => void): () => void {
  let since = Date.now();
  const timer = setInterval(() => {
    if (isCellOpen()) since = Date.now();
    if (Date.now() - Math.max(since, touchTime()) < CALM_MS) return;
    clearInterval(timer);
    action();
  }, LOOK_MS);
  return () => clearInterval(timer);
}
