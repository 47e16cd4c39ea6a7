import { createContext, useCallback, useContext } from 'react';

import type { ListenerGate, Subscribe } from '@/foundation/store/listenerGate';

/** That of the section around. Without a section, everything is heard at once. */
export const VisibilityContext = createContext<ListenerGate | null>(null);

/** The same subscription, silent while the screen is hidden. */
export function useSubscribeWhileVisible(subscribe: Subscribe): Subscribe {
  const visibility = useContext(VisibilityContext);
  return useCallback(
    listener => (visibility ? visibility.listen(subscribe, listener) : subscribe(listener)),
    [visibility, subscribe],
  );
}
