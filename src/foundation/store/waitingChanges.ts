import { newId } from '@/foundation/store/newId';
import { membersOf, recordsOf } from '@/foundation/store/storedValue';
import type { Seen } from '@/records/operationTypes';

/** One change that the server has yet to take. */
export interface Step<Change> {
  /** The server takes a change of the same id only once. */
  readonly id: string;
  readonly change: Change;
  /**
   * What the author has found in its place. A change made before anything was known has no list: it
   * replaces whatever there is.
   */
  readonly seen?: Seen;
  /** Absent while it has never left the phone. One that was refused waits for the next start. */
  fate?: 'sent' | 'refused';
}

type Slots<Value> = Readonly<Record<string, Value>>;

/**
 * What one account has changed, by slot. The newest change of a slot stands last; one before it may have
 * reached the server, and is finished first, as it was.
 */
export type Waiting<Change> = Slots<readonly Step<Change>[]>;

/** The changes of a stored record. */
interface Authors<Change> {
  /** Whose the record's own changes are; earlier versions didn't tell. */
  by: string;
  own: Waiting<Change>;
  /** By account, those of others who use the phone. */
  aside: Slots<Waiting<Change>>;
}

const mapped = <From, To>(slots: Slots<From>, map: (value: From, slot: string) => To): Slots<To> =>
  Object.fromEntries(Object.entries(slots).map(([slot, value]) => [slot, map(value, slot)]));

export const doesWait = (waiting: Waiting<unknown>): boolean => Object.keys(waiting).length > 0;

/** By slot, the newest change. */
export const pendingOf = <Change>(waiting: Waiting<Change>): Slots<Change> =>
  mapped(waiting, steps => steps.at(-1)?.change as Change);

/** They stand beside the record's own members, or behind its last element. */
export function withAuthors<Change>(record: unknown, authors: Authors<Change>): unknown {
  const { by, own, aside } = authors;
  const others = mapped(aside, steps => ({ pending: pendingOf(steps), steps }));
  const waits = { by, steps: own, aside: others };
  return Array.isArray(record) ? [...record, { waits }] : { ...membersOf(record), waits };
}

/**
 * Earlier versions stored no steps: such a change gets its id now. The first of a slot may have been sent before
 * the app ended.
 */
function waitingIn<Change>(pending: Slots<Change>, stored: unknown): Waiting<Change> {
  const { steps, seen } = membersOf(stored);
  return mapped(pending, (change, slot) => {
    const known = recordsOf(membersOf(steps)[slot]) as Step<Change>[];
    const earlier = { id: newId(), seen: membersOf(seen)[slot] as Seen };
    const all = [...known.slice(0, -1), { ...earlier, ...known.at(-1), change }];
    return all.map((step, at) => ({ ...step, fate: at === 0 ? 'sent' : undefined }));
  });
}

/** `pending`: the newest changes, as they stand in the record itself. */
export function authorsOf<Change>(stored: unknown, pending: Slots<Change>): Authors<Change> {
  const waits = membersOf(membersOf(Array.isArray(stored) ? stored.at(-1) : stored).waits);
  return {
    by: typeof waits.by === 'string' ? waits.by : '',
    own: waitingIn(pending, waits),
    aside: mapped(membersOf(waits.aside), one =>
      waitingIn(membersOf(membersOf(one).pending) as Slots<Change>, one),
    ),
  };
}
