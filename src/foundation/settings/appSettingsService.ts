import { setUnitSystem } from '@/foundation/language/units';
import {
  APP_SETTINGS_KEY,
  type AppSettings,
  DEFAULT_APP_SETTINGS,
  readAppSettings,
} from '@/foundation/settings/appSettings';
import { createStore, type Store } from '@/foundation/store/store';
import type { Disk } from '@/platform/disk';

export interface SettingsState {
  settings: AppSettings;
  /** The stored record has been read, or there is none to read. */
  ready: boolean;
}

export interface SettingsService {
  store: Store<SettingsState>;
  load: () => Promise<void>;
  update: (patch: Partial<AppSettings>) => void;
}

export function createSettingsService(disk: Pick<Disk, 'get' | 'set'>): SettingsService {
  const store = createStore<SettingsState>({ settings: DEFAULT_APP_SETTINGS, ready: false });
  let early: Partial<AppSettings> = {};
  let writing: Promise<void> = Promise.resolve();
  /** A record that could not be read is left as it is for the next start. */
  let mayWrite = false;

  setUnitSystem(DEFAULT_APP_SETTINGS.units);

  function put(settings: AppSettings, ready: boolean) {
    // Set before anything is redrawn, because texts read the units while they are drawn.
    setUnitSystem(settings.units);
    store.set({ settings, ready });
  }

  /** One after another, so that the newest record is the one that stays. */
  function write() {
    if (!mayWrite) return;
    const text = JSON.stringify(store.get().settings);
    writing = writing.then(() => disk.set(APP_SETTINGS_KEY, text)).catch(() => undefined); // The change then lasts until the app ends.
  }

  return {
    store,
    async load() {
      const stored = await disk.get(APP_SETTINGS_KEY).catch(() => undefined);
      const changed = Object.keys(early).length > 0;
      mayWrite = stored !== undefined;
      put({ ...readAppSettings(stored ?? null), ...early }, true);
      if (changed) write();
    },
    update(patch) {
      const { settings, ready } = store.get();
      put({ ...settings, ...patch }, ready);
      // Not written before the stored record has been read, because the defaults would replace it.
      if (ready) write();
      else early = { ...early, ...patch };
    },
  };
}
