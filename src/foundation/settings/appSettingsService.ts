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

  setUnitSystem(DEFAULT_APP_SETTINGS.units);

  function put(settings: AppSettings, ready: boolean) {
    setUnitSystem(settings.units); // Before anybody redraws: texts take the units of the moment.
    store.set({ settings, ready });
  }

  /** One after another, so that the newest record is the one that stays. */
  function write() {
    const text = JSON.stringify(store.get().settings);
    writing = writing.then(() => disk.set(APP_SETTINGS_KEY, text)).catch(() => undefined); // The change then lasts until the app ends.
  }

  return {
    store,
    async load() {
      const stored = await disk.get(APP_SETTINGS_KEY).catch(() => null);
      const changed = Object.keys(early).length > 0;
      put({ ...readAppSettings(stored), ...early }, true);
      if (changed) write();
    },
    update(patch) {
      const { settings, ready } = store.get();
      put({ ...settings, ...patch }, ready);
      // Written now, the defaults would replace a stored record that nobody has read yet.
      if (ready) write();
      else early = { ...early, ...patch };
    },
  };
}
