import { getTrainingPreferencesProfilesProfileIdTrainingPreferencesGet } from '@/api/operations';
import { createStore } from '@/foundation/store/store';
import type { Store } from '@/foundation/store/store';
import { disk as phoneDisk } from '@/platform/disk';
import type { Disk } from '@/platform/disk';
import type { TrainingPreferences } from '@/records/workoutRecords';

const FRESH_MS = 60_000;

interface PreferencesSource {
  disk: Disk;
  /** Asks the server for a diary's preferences. */
  fetch: (profileId: string) => Promise<TrainingPreferences>;
  now: () => number;
}

export const appSource: PreferencesSource = {
  disk: phoneDisk,
  fetch: profileId => getTrainingPreferencesProfilesProfileIdTrainingPreferencesGet(profileId),
  now: Date.now,
};

interface Description<T> {
  /** The diary's id is added to it. */
  key: string;
  /** What the phone knows; null for nothing. Must not fail. */
  stored: (text: string | null, own: boolean) => Promise<T | null> | T | null;
  of: (preferences: TrainingPreferences) => T | null;
  /** What was stored is written back in today's form. */
  renews: boolean;
  /** An answer is dropped when something newer was remembered while it was on its way. */
  dropsLate: boolean;
}

/** What screens read of the diaries' preferences: kept in memory and on the phone, refreshed once a minute at most. */
interface PreferenceCopies<T> {
  /** By diary id. */
  store: Store<Readonly<Record<string, T>>>;
  remember: (profileId: string, preferences: TrainingPreferences) => void;
  /** Never fails. `own`: the diary is the user's own. */
  refresh: (profileId: string, own?: boolean) => Promise<void>;
}

export function createPreferenceCopies<T>(
  { key, stored, of, renews, dropsLate }: Description<T>,
  { disk, fetch, now }: PreferencesSource,
): PreferenceCopies<T> {
  const store = createStore<Readonly<Record<string, T>>>({});
  const answeredAt = new Map<string, number>();
  const running = new Map<string, Promise<void>>();

  const show = (id: string, record: T) => store.set(all => ({ ...all, [id]: record }));

  function keep(id: string, record: T) {
    show(id, record);
    // A failed write leaves the record in memory; the next answer writes it again.
    disk.set(key + id, JSON.stringify(record)).catch(() => undefined);
  }

  function remember(id: string, preferences: TrainingPreferences) {
    const record = of(preferences);
    if (!record) return;
    answeredAt.set(id, now());
    keep(id, record);
  }

  async function run(id: string, own: boolean) {
    if (!store.get()[id]) {
      const text = await disk.get(key + id).catch(() => null);
      const record = await stored(text, own);
      if (record && !store.get()[id]) (renews ? keep : show)(id, record);
    }
    const before = store.get()[id];
    const preferences = await fetch(id);
    if (dropsLate && store.get()[id] !== before) return;
    answeredAt.set(id, now());
    remember(id, preferences);
  }

  return {
    store,
    remember,
    refresh(id, own = false) {
      const answered = answeredAt.get(id) ?? -Infinity;
      if (Math.abs(now() - answered) < FRESH_MS) return Promise.resolve();
      const refreshing =
        running.get(id) ??
        run(id, own)
          // Without an answer everything stays as it is, and the next screen asks again.
          .catch(() => undefined)
          .finally(() => running.delete(id));
      running.set(id, refreshing);
      return refreshing;
    },
  };
}
