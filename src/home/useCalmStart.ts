import { useEffect, useState } from 'react';

const PATIENCE_MS = 250;

/** False for a moment, while the workouts still come from the phone: a page drawn without them would jump. */
export function useCalmStart(loading: boolean): boolean {
  const [shown, setShown] = useState(!loading);
  if (!loading && !shown) setShown(true);
  useEffect(() => {
    const timer = setTimeout(() => setShown(true), PATIENCE_MS);
    return () => clearTimeout(timer);
  }, []);
  return shown;
}
