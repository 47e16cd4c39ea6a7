import { type ReactNode, useDeferredValue } from 'react';

/** What nobody looks for at first: it is drawn once the rest of the screen can be seen. */
export function Afterwards({ children }: { children: ReactNode }) {
  return useDeferredValue(true, false) && children;
}
