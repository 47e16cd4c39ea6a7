import { type ReactNode, useDeferredValue } from 'react';

/**
 * Draws its content once the rest of the screen can be seen, for what nobody looks for at first.
 */
export function Afterwards({ children }: { children: ReactNode }) {
  return useDeferredValue(true, false) && children;
}
