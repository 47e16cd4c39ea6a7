import { useEffect, useState } from 'react';

const TIMEOUT_MS = 250;

/**
 * False while `loading`, but no longer than `timeoutMs`: a page drawn before its content
 * would jump. Null sets no limit.
 */
export function useReadyOrTimedOut(
  loading: boolean,
  timeoutMs: number | null = TIMEOUT_MS,
): boolean {
  const [shown, setShown] = useState(!loading);
  if (!loading && !shown) setShown(true);
  useEffect(() => {
    if (timeoutMs === null) return undefined;
    const timer = setTimeout(() => setShown(true), timeoutMs);
    return () => clearTimeout(timer);
  }, [timeoutMs]);
  return shown;
}
