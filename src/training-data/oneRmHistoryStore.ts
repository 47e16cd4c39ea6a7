import { listOneRmHistoryProfilesProfileIdOneRmsExerciseIdGet } from '@/api/operations';
import { phoneCopies } from '@/foundation/store/phoneCopyStore';
import { createStore } from '@/foundation/store/store';
import { disk as phoneDisk } from '@/platform/disk';
import type { Disk } from '@/platform/disk';
import type { OneRmEntry } from '@/records/workoutRecords';

/** A history holds while the exercise's current one-rep maximum is the one it was asked for. */
export interface OneRmHistoryCache {
  oneRm: number | null;
  /** Oldest first. */
  items: OneRmEntry[];
}

/** One-rep-max histories of exercises, kept on the phone. */
export function createOneRmHistories(
  disk: Disk,
  fetchHistory: (profileId: string, exerciseId: string) => Promise<{ items: OneRmEntry[] }>,
) {
  const copies = phoneCopies<OneRmHistoryCache>(disk, 'vandelorix.one-rm-history.v1.');
  const histories = new Map<string, OneRmEntry[]>();
  const forgotten = createStore({ version: 0 });
  let forgets = 0;

  const keyOf = (profileId: string, exerciseId: string, oneRm: number | null) =>
    `${profileId}:${exerciseId}:${oneRm ?? ''}`;

  function cachedOneRmHistory(profileId: string, exerciseId: string, oneRm: number | null) {
    return histories.get(keyOf(profileId, exerciseId, oneRm));
  }

  /** Without an answer an older copy serves; without one the exercise has no history for now. */
  async function loadOneRmHistory(
    profileId: string,
    exerciseId: string,
    oneRm: number | null,
  ): Promise<void> {
    const started = forgets;
    const id = `${profileId}.${exerciseId}`;
    const copy = await copies.read(id);
    let items = copy?.items;
    if (!copy || copy.oneRm !== oneRm) {
      try {
        const answer = await fetchHistory(profileId, exerciseId);
        items = [...answer.items].sort((a, b) => (a.recorded_at < b.recorded_at ? -1 : 1));
        if (started === forgets) void copies.write(id, { oneRm, items });
      } catch {
        // The older copy, if any, is shown.
      }
    }
    // What was asked before a change on the server would bring the old history back.
    if (items && started === forgets) histories.set(keyOf(profileId, exerciseId, oneRm), items);
  }

  /** After a change on the server: everything that shows a history asks for it again. */
  async function forgetOneRmHistory(profileId: string, exerciseId: string): Promise<void> {
    forgets += 1;
    await copies.remove(`${profileId}.${exerciseId}`);
    const start = keyOf(profileId, exerciseId, null);
    for (const key of histories.keys()) if (key.startsWith(start)) histories.delete(key);
    forgotten.set(({ version }) => ({ version: version + 1 }));
  }

  return {
    cachedOneRmHistory,
    loadOneRmHistory,
    forgetOneRmHistory,
    forgottenHistories: forgotten,
  };
}

export const { cachedOneRmHistory, loadOneRmHistory, forgetOneRmHistory, forgottenHistories } =
  createOneRmHistories(phoneDisk, (profileId, exerciseId) =>
    listOneRmHistoryProfilesProfileIdOneRmsExerciseIdGet(profileId, exerciseId),
  );
