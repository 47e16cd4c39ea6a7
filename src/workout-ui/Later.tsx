import { type ReactNode, useDeferredValue } from 'react';

interface LaterProps {
  /** Somebody types in it: an older value must not come back under the fingers. */
  held?: boolean;
  children: ReactNode;
}

/** What may follow a moment after a tick: the row that was ticked is then drawn at once. */
export function Later({ held = false, children }: LaterProps) {
  const before = useDeferredValue(children);
  const heldBefore = useDeferredValue(held);
  return held || heldBefore ? children : before;
}
