import { createContext, useCallback, useContext } from 'react';

import type { Sight, Subscribe } from '@/foundation/store/sight';

/** Whether the section around is in sight. Without a section, everything is heard at once. */
export const SightContext = createContext<Sight | null>(null);

/** The same subscription, silent while nobody sees the screen. */
export function useInSight(subscribe: Subscribe): Subscribe {
  const sight = useContext(SightContext);
  return useCallback(
    listener => (sight ? sight.listen(subscribe, listener) : subscribe(listener)),
    [sight, subscribe],
  );
}
