import { parseStored } from '@/foundation/store/storedValue';
import type { Disk } from '@/platform/disk';

/**
 * Copies of the server's records on the phone. One that can't be read or written counts as missing, and so does one
 * of another shape: the server is asked then.
 */
export function createPhoneCache<T>(
  disk: Disk,
  prefix: string,
  isCopy: (stored: unknown) => boolean,
) {
  return {
    async read(id: string): Promise<T | null> {
      const stored = parseStored(await disk.get(prefix + id).catch(() => null));
      return isCopy(stored) ? (stored as T) : null;
    },
    async write(id: string, record: T): Promise<void> {
      await disk.set(prefix + id, JSON.stringify(record)).catch(() => {}); // Memory holds it.
    },
    async remove(id: string): Promise<void> {
      await disk.remove(prefix + id).catch(() => {}); // The next answer of the server replaces it.
    },
    /** Removes the copies whose id starts with `start` and goes on with none of `kept`. */
    async removeOthers(start: string, kept: ReadonlySet<string>): Promise<void> {
      try {
        const own = prefix + start;
        const keys = await disk.keys();
        await disk.removeMany(
          keys.filter(key => key.startsWith(own) && !kept.has(key.slice(own.length))),
        );
      } catch {
        // Copies that could not be removed take space until the next try.
      }
    },
  };
}
