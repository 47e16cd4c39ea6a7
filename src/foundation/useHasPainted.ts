import { useEffect, useState } from 'react';

/** False for the first frame, so that a screen opens at once and what it holds follows. */
export function useHasPainted(): boolean {
  const [passed, setPassed] = useState(false);
  useEffect(() => {
    const frame = requestAnimationFrame(() => setPassed(true));
    return () => cancelAnimationFrame(frame);
  }, []);
  return passed;
}
