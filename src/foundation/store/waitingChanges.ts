import { membersOf } from '@/foundation/store/storedValue';
import type { Seen } from '@/records/operationTypes';

/** What one account has changed and the server has yet to take, by slot. */
export interface Waiting<Change> {
  readonly pending: Readonly<Record<string, Change>>;
  /**
   * All that the server may hold of what the author has found or left there. A change made before
   * anything was known has no list: it replaces whatever there is.
   */
  readonly seen: Readonly<Record<string, Seen>>;
}

export const NOTHING_WAITS = { pending: {}, seen: {} };

/** Whose the changes of a stored record are. */
interface Authors<Change> {
  /** Of those in the record itself; earlier versions didn't tell. */
  by?: string;
  seen?: Waiting<Change>['seen'];
  /** By account, those of others who use the phone. */
  aside?: Readonly<Record<string, Waiting<Change>>>;
}

export const doesWait = ({ pending }: Pick<Waiting<unknown>, 'pending'>): boolean =>
  Object.keys(pending).length > 0;

/** They stand beside the record's own members, or behind its last element. */
export function withAuthors<Change>(record: unknown, waits: Authors<Change>): unknown {
  return Array.isArray(record) ? [...record, { waits }] : { ...membersOf(record), waits };
}

export function authorsOf<Change>(stored: unknown): Authors<Change> {
  const { waits } = membersOf(Array.isArray(stored) ? stored.at(-1) : stored);
  return membersOf(waits);
}
