import { useIsFocused } from 'expo-router';
import { type ReactNode, useLayoutEffect, useState } from 'react';

import { createSight } from '@/foundation/store/sight';
import { SightContext } from '@/foundation/store/useInSight';

/** Keeps its place and stands still while nobody sees the screen around it. */
export function InSight({ children }: { children: ReactNode }) {
  const isSeen = useIsFocused();
  const [sight] = useState(createSight);
  // Before anything is painted: what changed meanwhile is there at once.
  useLayoutEffect(() => sight.show(isSeen), [sight, isSeen]);
  return <SightContext value={sight}>{children}</SightContext>;
}
