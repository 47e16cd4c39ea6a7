import { createContext, useContext } from 'react';

import type { Store } from '@/foundation/store/store';
import { useStore } from '@/foundation/store/useStore';
import type { SessionContext } from '@/session/sessionTypes';

/** Carries the store, not its state: a change redraws only those who read what changed. */
export const SessionStore = createContext<Store<SessionContext> | null>(null);

/** The session, or the part of it that `select` picks. A selector returns something that is in the session. */
export function useVandelorix(): SessionContext;
export function useVandelorix<T>(select: (session: SessionContext) => T): T;
export function useVandelorix(select: (session: SessionContext) => unknown = whole): unknown {
  const store = useContext(SessionStore);
  if (!store) throw new Error('useVandelorix must be used within VandelorixProvider');
  return useStore(store, select);
}

function whole(session: SessionContext): SessionContext {
  return session;
}
