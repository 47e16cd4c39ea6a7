import { useEffect, useState } from 'react';

const PATIENCE_MS = 250;

/**
 * False for a moment, while the workouts still come from the phone: a page drawn without them would
 * jump. Without `patience` the moment has no end yet.
 */
export function useCalmStart(loading: boolean, patience: number | null = PATIENCE_MS): boolean {
  const [shown, setShown] = useState(!loading);
  if (!loading && !shown) setShown(true);
  useEffect(() => {
    if (patience === null) return undefined;
    const timer = setTimeout(() => setShown(true), patience);
    return () => clearTimeout(timer);
  }, [patience]);
  return shown;
}
