import { workoutService } from '@/engine/workoutService';
import { currentRelease } from '@/more/updates/bundle/bundleUpdateStore';
import { disk } from '@/platform/disk';

const SEEN_KEY = 'vandelorix.whats-new.seen.v1';

const isTraining = () => workoutService.store.get().active !== null;

/**
 * The notes of the running release, if the user hasn't seen them; `after` is the last version whose
 * notes were seen.
 */
export async function findNews() {
  const release = currentRelease();
  if (!release.version || !release.notes || isTraining()) return null;
  try {
    const after = await disk.get(SEEN_KEY);
    // A workout may have been started while the phone was read.
    return after === release.version || isTraining() ? null : { release, after };
  } catch {
    return null; // The next start asks again.
  }
}

export async function markNewsSeen(version: string | null): Promise<void> {
  // If this can't be stored, the next start shows the notes once more.
  if (version) await disk.set(SEEN_KEY, version).catch(() => undefined);
}
