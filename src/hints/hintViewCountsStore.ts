import { membersOf, parseStored } from '@/foundation/store/storedValue';
import { createTextStorage } from '@/foundation/store/textStorageService';
import { disk as phoneDisk } from '@/platform/disk';
import type { Disk } from '@/platform/disk';

type Views = Readonly<Record<string, number>>;

/** How often the plate of each hint was displayed, by user id; never sent. */
export function createHintViewCounts(disk: Disk) {
  const texts = createTextStorage(disk);
  const views = new Map<string, Views>();
  const reading = new Map<string, Promise<void>>();
  const keyOf = (userId: string) => `vandelorix.hints.views.v1.${userId}`;

  async function read(userId: string) {
    const stored = membersOf(parseStored(await texts.read(keyOf(userId))));
    const counts = Object.entries(stored).filter(
      ([, count]) => typeof count === 'number' && count > 0,
    );
    views.set(userId, Object.fromEntries(counts) as Views);
  }

  async function change(userId: string, next: (views: Views) => Views) {
    const ready = reading.get(userId) ?? read(userId);
    reading.set(userId, ready);
    await ready;
    const changed = next(views.get(userId) ?? {});
    views.set(userId, changed);
    await texts.write(keyOf(userId), JSON.stringify(changed));
    return changed;
  }

  disk.onChangedElsewhere(() => reading.clear());

  return {
    noteHintView: async (userId: string, key: string): Promise<number> => {
      const changed = await change(userId, now => ({ ...now, [key]: (now[key] ?? 0) + 1 }));
      return changed[key] ?? 0;
    },
    /** 0 as long as the counters are not read. */
    hintViews: (userId: string, key: string): number => views.get(userId)?.[key] ?? 0,
    /** Forgets how often one hint was displayed, or all of them. */
    clearHintViews: async (userId: string, key?: string): Promise<void> => {
      await change(userId, now =>
        key === undefined
          ? {}
          : Object.fromEntries(Object.entries(now).filter(([id]) => id !== key)),
      );
    },
  };
}

export const { noteHintView, hintViews, clearHintViews } = createHintViewCounts(phoneDisk);
