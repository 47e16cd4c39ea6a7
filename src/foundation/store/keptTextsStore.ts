import type { Disk } from '@/platform/disk';

type Slots = Pick<Disk, 'get' | 'set' | 'remove'>;

export interface KeptTexts {
  /** Unreadable counts as nothing stored, and isn't written over. */
  read: (key: string) => Promise<string | null>;
  /** Null removes. */
  write: (key: string, text: string | null) => Promise<void>;
}

/** Texts on the phone that stay in memory where the phone does not take them. Neither call fails. */
export function createKeptTexts(slots: Slots): KeptTexts {
  /** Null stands for a removal. */
  const held = new Map<string, string | null>();
  const unread = new Set<string>();
  return {
    async read(key) {
      const text = held.get(key);
      if (text !== undefined) return text;
      try {
        const stored = await slots.get(key);
        unread.delete(key);
        return stored;
      } catch {
        unread.add(key);
        return null;
      }
    },
    async write(key, text) {
      try {
        if (unread.has(key)) throw new Error('What it would replace could not be read');
        await (text === null ? slots.remove(key) : slots.set(key, text));
        held.delete(key);
      } catch {
        held.set(key, text);
      }
    },
  };
}
