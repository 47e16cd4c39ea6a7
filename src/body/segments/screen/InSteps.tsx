import { Children, type ReactNode, useEffect, useState } from 'react';

/** Draws its blocks one after another, so that nothing has to wait for all of them. */
export function InSteps({ children }: { children: ReactNode }) {
  const blocks = Children.toArray(children);
  const [count, setCount] = useState(1);
  const isDone = count >= blocks.length;
  useEffect(() => {
    if (isDone) return undefined;
    const timer = setTimeout(() => setCount(count + 1), 0);
    return () => clearTimeout(timer);
  }, [count, isDone]);
  return blocks.slice(0, count);
}
