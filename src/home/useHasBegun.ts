import { useEffect, useState } from 'react';

import { afterFirstDrawing, isFirstDrawing } from '@/platform/firstDrawing';

/** False while the app draws itself for the first time: what lies below the window's edge can wait for that. */
export function useHasBegun(): boolean {
  const [hasBegun, setBegun] = useState(() => !isFirstDrawing());
  useEffect(() => afterFirstDrawing(() => setBegun(true)), []);
  return hasBegun;
}
