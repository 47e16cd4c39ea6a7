import { type ReactNode, useDeferredValue } from 'react';

/**
 * What may follow a moment after a tick: the row that was ticked is then drawn at once. Not for
 * cells, where an older value would come back under the fingers.
 */
export function Later({ children }: { children: ReactNode }) {
  return useDeferredValue(children);
}
