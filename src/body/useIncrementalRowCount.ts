import { useEffect, useState } from 'react';

const STEP = 20;

/** How many rows to draw now: a long list comes in steps, so that the page never freezes. */
export function useIncrementalRowCount(wanted: number): number {
  const [count, setCount] = useState(STEP);
  // A list that was collapsed comes in steps again.
  const most = Math.max(wanted, STEP);
  if (count > most) setCount(most);
  useEffect(() => {
    if (count >= wanted) return undefined;
    const timer = setTimeout(() => setCount(count + STEP), 16);
    return () => clearTimeout(timer);
  }, [count, wanted]);
  return Math.min(count, wanted);
}
