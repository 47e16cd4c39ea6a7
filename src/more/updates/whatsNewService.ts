import type { ReleaseNotes } from '@/more/updates/notes/releaseNotes';
import type { Disk } from '@/platform/disk';

const SEEN_KEY = 'vandelorix.whats-new.seen.v1';

/** Of a running release that the user has not read about; `after` is the last version that he has. */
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
  // What could not be written shows once more at the next start.
  if (release.version) await disk.set(SEEN_KEY, release.version).catch(() => undefined);
}
