import { DAY_MS } from '@/foundation/language/days';
import type { AuthSession, Profile } from '@/records/accountRecords';
import type { TemplateRecord, WrittenTemplate } from '@/records/templateTypes';
import { payloadOf } from '@/sets/templateRecords';
import { findSelfProfile } from '@/training-data/goals/trainingFit';

/** Whether the server will never take a change. */
export { isTemplateRefused as refused } from '@/foundation/store/failures';

/** One change of one own template. */
export interface OwnSetChange {
  id: string;
  /** Null: deleted. */
  set: TemplateRecord | null;
  /** The deleted set. */
  previous?: TemplateRecord;
  /** Deleted on another phone before a change from here arrived, and the user doesn't know yet. */
  isLost?: boolean;
  /** The server has not taken it yet. */
  pending: boolean;
  /** When it was made, later when the server took it, in epoch milliseconds. */
  at: number;
  seen?: WrittenTemplate['seen'];
}

/**
 * Own sets belong to the account: they are kept with its own diary, whichever is open. A coach without
 * one keeps them with the open diary, apart from those of other people who sign in on the same phone.
 */
export function templatesStorageKey(
  session: Pick<AuthSession, 'user' | 'profiles'> | null,
  open: Profile | null,
): string {
  const diary = findSelfProfile(session?.profiles ?? []) ?? open;
  if (!diary) return '';
  return session && diary.relationship === 'coach' ? `${diary.id}.${session.user.id}` : diary.id;
}

/** The diary through which the server is asked. */
export const diaryIdOfKey = (place: string): string => place.split('.')[0] ?? '';

type Records = readonly TemplateRecord[] | null | undefined;

/** The server's list as the user left it; own templates that it lacks stand at its end. */
export function withOwnChanges(
  records: Records,
  changes: readonly OwnSetChange[],
): TemplateRecord[] | null {
  const changed = new Map(changes.map(change => [change.id, change.set]));
  const listed = new Set(records?.map(record => record.id));
  const shown = records?.flatMap(record => {
    const set = changed.get(record.id);
    return set === undefined ? record : (set ?? []);
  });
  const added = changes.flatMap(change => (listed.has(change.id) ? [] : (change.set ?? [])));
  return shown || added.length > 0 ? [...(shown ?? []), ...added] : null;
}

/** A text that is equal for records with the same content. */
export const fingerprint = (record: TemplateRecord): string => JSON.stringify(payloadOf(record));

/**
 * The changes to keep: those still pending, and those that the server's list doesn't show yet, unless it
 * was asked for after they had been taken: then somebody else has changed the set since.
 * Null: not asked for since the start. A caller who leaves it out has the changes kept for a day.
 */
export function unsettled(
  records: Records,
  changes: readonly OwnSetChange[],
  now = Date.now(),
  askedAt: number | null = now - DAY_MS - 1,
): OwnSetChange[] {
  if (!records) return [...changes];
  return changes.filter(({ id, set, pending, isLost, at }) => {
    if (pending) return true;
    if (isLost && !records.some(record => record.id === id)) return true;
    // A time in the future was noted before the phone's clock was set back.
    if (askedAt !== null && (at <= askedAt || at > now)) return false;
    const listed = records.find(record => record.id === id);
    if (!set || !listed) return Boolean(set) !== Boolean(listed);
    return fingerprint(listed) !== fingerprint(set);
  });
}

const isChange = (value: unknown): value is OwnSetChange =>
  typeof value === 'object' && value !== null && 'id' in value && typeof value.id === 'string';

export const readChanges = (stored: unknown): OwnSetChange[] =>
  Array.isArray(stored) ? stored.filter(isChange) : [];
