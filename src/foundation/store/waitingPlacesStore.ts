import { createKeptTexts } from '@/foundation/store/keptTextsStore';
import { parseStored } from '@/foundation/store/storedValue';
import type { Disk } from '@/platform/disk';

/**
 * Remembers on the phone which records may hold waiting changes, so that a start needn't read them all.
 * `prefix`: the start of the records' keys. Never fails: what isn't noted here goes out when its page is opened.
 */
export function createWaitingPlaces(disk: Disk, prefix: string) {
  const key = `${prefix}waiting`;
  const texts = createKeptTexts(disk);
  let known: Promise<Set<string> | null> | null = null;

  async function read() {
    const stored = parseStored(await disk.get(key));
    const isSound = Array.isArray(stored) && stored.every(id => typeof id === 'string');
    if (isSound) return new Set(stored as string[]);
    // Earlier versions noted nothing: any record may hold some.
    const keys = await disk.keys();
    return new Set(keys.filter(one => one.startsWith(prefix)).map(one => one.slice(prefix.length)));
  }

  /** Null when the phone can't be read; then nothing is written over. */
  const marked = () => (known ??= read().catch(() => null));

  return {
    ids: async (): Promise<ReadonlySet<string>> => (await marked()) ?? new Set(),
    mark: async (id: string, waits: boolean): Promise<void> => {
      const ids = await marked();
      if (!ids || ids.has(id) === waits) return;
      if (waits) ids.add(id);
      else ids.delete(id);
      await texts.write(key, JSON.stringify([...ids]));
    },
  };
}
