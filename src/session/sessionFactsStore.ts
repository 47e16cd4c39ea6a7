import type { AuthToken } from '@/api/authToken';
import { createStore } from '@/foundation/store/store';
import type { Store } from '@/foundation/store/store';
import { AT_START, NO_BODY, sessionState } from '@/session/sessionFacts';
import type { SessionFacts } from '@/session/sessionFacts';
import type { SessionContext, SessionOperations, SessionState } from '@/session/sessionTypes';

/** The account for which something was started. What ends after another sign-in or a sign-out is dropped. */
export interface Account {
  token: string;
  isCurrent: () => boolean;
}

export interface SessionFactsStore {
  get: () => SessionFacts;
  /** What follows from the facts, as screens read it. */
  state: () => SessionState;
  change: (patch: Partial<SessionFacts>) => void;
  /** A newly selected diary starts without body data. */
  select: (profileId: string | null, patch?: Partial<SessionFacts>) => void;
  account: () => Account | null;
  /** Facts and operations together, as screens read them. */
  publish: (operations: SessionOperations) => Store<SessionContext>;
}

export function createSessionFacts(signInNumber: AuthToken['signInNumber']): SessionFactsStore {
  let facts = AT_START;
  let state = sessionState(facts);
  let published: Store<SessionContext> | null = null;

  function change(patch: Partial<SessionFacts>) {
    const next = { ...facts, ...patch };
    state = sessionState(next, { facts, state });
    facts = next;
    published?.set(now => {
      const keys = Object.keys(state) as (keyof typeof state)[];
      return keys.every(key => now[key] === state[key]) ? now : { ...now, ...state };
    });
  }

  return {
    get: () => facts,
    state: () => state,
    change,
    select(profileId, patch = {}) {
      change(profileId === facts.profileId ? patch : { ...NO_BODY, ...patch, profileId });
    },
    account() {
      const { token, signIn } = facts;
      const isCurrent = () => signInNumber() === signIn;
      return token && isCurrent() ? { token, isCurrent } : null;
    },
    publish(operations) {
      published = createStore({ ...state, ...operations });
      return published;
    },
  };
}
