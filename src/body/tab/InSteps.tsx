import { Children, type ReactNode, useEffect, useState } from 'react';

interface InStepsProps {
  /** Begins with all: a page that was there already would lose its place. */
  whole?: boolean;
  children: ReactNode;
}

/** Draws its blocks one after another, so that nothing has to wait for all of them. */
export function InSteps({ whole = false, children }: InStepsProps) {
  const blocks = Children.toArray(children);
  const [count, setCount] = useState(whole ? blocks.length : 1);
  const isDone = count >= blocks.length;
  useEffect(() => {
    if (isDone) return undefined;
    const timer = setTimeout(() => setCount(count + 1), 0);
    return () => clearTimeout(timer);
  }, [count, isDone]);
  return blocks.slice(0, count);
}
