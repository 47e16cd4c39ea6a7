import type { ReleaseNotes } from '@/more/updates/notes/releaseNotes';
import type { Disk } from '@/platform/disk';

const SEEN_KEY = 'vandelorix.whats-new.seen.v1';

/**
 * The notes of the running release, if the user hasn't seen them; `after` is the last version whose
 * notes were seen.
 */
export interface News {
  release: ReleaseNotes;
  after: string | null;
}

export async function findNews(
  release: ReleaseNotes,
  { disk, isTraining }: { disk: Pick<Disk, 'get'>; isTraining: () => boolean },
): Promise<News | null> {
  if (!release.version || !release.notes || isTraining()) return null;
  try {
    const after = await disk.get(SEEN_KEY);
    // A workout may have been started while the phone was read.
    return after === release.version || isTraining() ? null : { release, after };
  } catch {
    return null; // The next start asks again.
  }
}

export async function markNewsSeen({ release }: News, disk: Pick<Disk, 'set'>): Promise<void> {
  // If this can't be stored, the next start shows the notes once more.
  if (release.version) await disk.set(SEEN_KEY, release.version).catch(() => undefined);
}
