import { listOneRmHistoryProfilesProfileIdOneRmsExerciseIdGet } from '@/api/operations';
import { createServerCopies } from '@/foundation/store/serverCopyStore';
import { disk as phoneDisk } from '@/platform/disk';
import type { Disk } from '@/platform/disk';
import type { OneRmEntry } from '@/records/workoutRecords';

/** The history is valid as long as the exercise's one-rep maximum is still `oneRm`. */
interface OneRmHistoryCache {
  oneRm: number | null;
  /** Oldest first. */
  items: OneRmEntry[];
}

const idOf = (profileId: string, exerciseId: string) => `${profileId}.${exerciseId}`;
const versionOf = (oneRm: number | null) => String(oneRm ?? '');

/**
 * One-rep-max histories of exercises, kept on the phone. When the server doesn't answer, an
 * outdated one is given.
 */
export function createOneRmHistories(
  disk: Disk,
  fetchHistory: (profileId: string, exerciseId: string) => Promise<{ items: OneRmEntry[] }>,
) {
  const copies = createServerCopies<OneRmHistoryCache>(disk, {
    key: 'vandelorix.one-rm-history.v1.',
    versionOf: copy => versionOf(copy.oneRm),
    olderServes: true,
  });

  return {
    cachedOneRmHistory: (profileId: string, exerciseId: string, oneRm: number | null) =>
      copies.cached(idOf(profileId, exerciseId), versionOf(oneRm))?.items,

    /** Never fails; the exercise may have no history for now. */
    loadOneRmHistory: async (
      profileId: string,
      exerciseId: string,
      oneRm: number | null,
    ): Promise<void> => {
      const fetch = async () => {
        const { items } = await fetchHistory(profileId, exerciseId);
        return {
          oneRm,
          items: [...items].sort((a, b) => (a.recorded_at < b.recorded_at ? -1 : 1)),
        };
      };
      await copies
        .load(idOf(profileId, exerciseId), versionOf(oneRm), fetch)
        .catch(() => undefined);
    },

    forgetOneRmHistory: (profileId: string, exerciseId: string): Promise<void> =>
      copies.forget(idOf(profileId, exerciseId)),
    forgottenHistories: copies.forgotten,
  };
}

export const { cachedOneRmHistory, loadOneRmHistory, forgetOneRmHistory, forgottenHistories } =
  createOneRmHistories(phoneDisk, (profileId, exerciseId) =>
    listOneRmHistoryProfilesProfileIdOneRmsExerciseIdGet(profileId, exerciseId),
  );
