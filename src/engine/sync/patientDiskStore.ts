import type { Disk } from '@/platform/disk';

/**
 * A full phone refuses to write but still deletes. From the first refusal on, everything waits here
 * in its order, so that nothing is deleted before its replacement is stored.
 */
export function createPatientDisk(disk: Disk) {
  const waiting: { key: string; text: string | null }[] = [];
  let tellFull = () => {};

  async function writeAll() {
    for (let next = waiting[0]; next; next = waiting[0]) {
      const { key, text } = next;
      await (text === null ? disk.remove(key) : disk.set(key, text));
      waiting.shift();
    }
  }

  return {
    async get(key: string): Promise<string | null> {
      const held = waiting.findLast(one => one.key === key);
      return held ? held.text : disk.get(key);
    },
    async keys(): Promise<string[]> {
      const keys = new Set(await disk.keys().catch(() => []));
      for (const { key, text } of waiting) {
        if (text === null) keys.delete(key);
        else keys.add(key);
      }
      return [...keys];
    },
    /** Null removes. One call at a time; it never fails. */
    async write(key: string, text: string | null): Promise<void> {
      const isFull = waiting.length > 0;
      const last = waiting.at(-1);
      if (last?.key === key) last.text = text;
      else waiting.push({ key, text });
      await writeAll().catch(() => isFull || tellFull());
    },
    /** Tries again what was refused. */
    retry: () => writeAll().catch(() => undefined),
    onFull: (tell: () => void) => void (tellFull = tell),
  };
}
