import type { Store } from '@/foundation/store/store';
import { membersOf, parseStored, recordsOf } from '@/foundation/store/storedValue';
import { disk as phoneDisk, type Disk } from '@/platform/disk';
import type { AuthSession } from '@/records/accountRecords';
import { SEGMENTS_KEY } from '@/session/bodySegmentsStore';
import { PROFILE_DATA_KEY } from '@/session/sessionCacheStore';
import { session as appSession } from '@/session/sessionService';
import type { SessionState } from '@/session/sessionTypes';

const KEY = 'vandelorix.left-diaries.v1';

/**
 * Keys of work that may not have been sent yet: it stays on the phone, because the diary may come
 * back.
 */
const OWN_WORK =
  /^vandelorix\.(workout\.(active|outbox|deletes|deleted)|unsaved-(workout|plan|sizes)|coach-text|pulse)\./;

/** The small stores keep what the server has not taken in these fields. */
function isUnsent(stored: unknown): boolean {
  if (Array.isArray(stored)) return stored.some(isUnsent);
  const { pending, ops, waits } = membersOf(stored);
  const hasOps = Array.isArray(ops) && ops.length > 0;
  return (
    waits !== undefined || pending === true || Object.keys(membersOf(pending)).length > 0 || hasOps
  );
}

/** Takes from the phone what it kept of diaries that the server no longer lists for this account. */
export function createLeftDiaryCleanup(
  disk: Disk,
  session: Pick<Store<Pick<SessionState, 'session'>>, 'subscribe'>,
) {
  let turn: Promise<void> = Promise.resolve();

  async function forget(diary: string, keys: readonly string[]) {
    const own = keys.filter(key => !OWN_WORK.test(key) && key.split('.').includes(diary));
    const gone: string[] = [];
    for (const key of own) {
      const stored = parseStored(await disk.get(key));
      if (isUnsent(stored)) continue;
      gone.push(key);
      if (!key.startsWith(PROFILE_DATA_KEY)) continue;
      const measurements = recordsOf(membersOf(stored).measurements) as { id: string }[];
      gone.push(...measurements.map(({ id }) => SEGMENTS_KEY + id));
    }
    await disk.removeMany(gone);
    return own.length > 0;
  }

  async function compare(before: AuthSession | null, now: AuthSession) {
    const listed = new Set(now.profiles.map(({ id }) => id));
    const kept = parseStored(await disk.get(KEY));
    const known = Array.isArray(kept) ? (kept as string[]) : [];
    const former = before?.user.id === now.user.id ? before.profiles : [];
    const left = [...new Set([...known, ...former.map(({ id }) => id)])].filter(
      id => !listed.has(id),
    );
    if (left.length + known.length === 0) return;
    // Stored first, so that the next start goes on if the app ends meanwhile.
    await disk.set(KEY, JSON.stringify(left));
    const keys = await disk.keys();
    const rest: string[] = [];
    // A diary of which something was found is searched once more, because another record may just
    // have been written.
    for (const diary of left) if (await forget(diary, keys)) rest.push(diary);
    await (rest.length > 0 ? disk.set(KEY, JSON.stringify(rest)) : disk.remove(KEY));
  }

  return {
    /** Returns the function that stops it. */
    start: () =>
      session.subscribe(({ session: now }, { session: before }) => {
        if (!now || now.profiles === before?.profiles) return;
        turn = turn.then(() => compare(before, now)).catch(() => undefined); // The next change tries again.
      }),
    settled: () => turn,
  };
}

export const leftDiaryCleanup = createLeftDiaryCleanup(phoneDisk, appSession.store);
