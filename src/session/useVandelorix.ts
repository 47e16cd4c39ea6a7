import { createContext, useContext, useEffect } from 'react';

import type { Store } from '@/foundation/store/store';
import { useStore } from '@/foundation/store/useStore';
import type { SessionContext } from '@/session/sessionTypes';

/** Carries the store, not its state: a change redraws only those who read what changed. */
export const SessionStoreContext = createContext<Store<SessionContext> | null>(null);

/** The session, or the part of it that `select` picks. A selector returns something that is in the session. */
export function useVandelorix<T = SessionContext>(
  select = whole as (session: SessionContext) => T,
): T {
  const store = useContext(SessionStoreContext);
  if (!store) throw new Error('useVandelorix must be used within VandelorixProvider');
  return useStore(store, select);
}

const whole = (session: SessionContext): unknown => session;

/** For screens that may be the first to open: starts the first load of the session. */
export function useAutoLoadSession(): void {
  const ensureLoaded = useVandelorix(session => session.ensureLoaded);
  useEffect(ensureLoaded, [ensureLoaded]);
}
