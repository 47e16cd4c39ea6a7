import { useIsFocused } from 'expo-router';
import { type ReactNode, useLayoutEffect, useState } from 'react';

import { createSight } from '@/foundation/store/sight';
import { SightContext } from '@/foundation/store/useInSight';

/** Its content isn't redrawn while nobody sees the screen around it. */
export function InSight({ children }: { children: ReactNode }) {
  const isSeen = useIsFocused();
  const [sight] = useState(createSight);
  // Before anything is painted, so that what changed meanwhile is there at once.
  useLayoutEffect(() => sight.show(isSeen), [sight, isSeen]);
  return <SightContext value={sight}>{children}</SightContext>;
}
