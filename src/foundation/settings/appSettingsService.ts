import { setUnitSystem } from '@/foundation/language/units';
import {
  APP_SETTINGS_KEY,
  type AppSettings,
  DEFAULT_APP_SETTINGS,
  readAppSettings,
} from '@/foundation/settings/appSettings';
import { createStore, type Store } from '@/foundation/store/store';
import { createTextStorage } from '@/foundation/store/textStorageService';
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

export function createSettingsService(disk: Pick<Disk, 'get' | 'set' | 'remove'>): SettingsService {
  const store = createStore<SettingsState>({ settings: DEFAULT_APP_SETTINGS, ready: false });
  let early: Partial<AppSettings> = {};
  const texts = createTextStorage(disk);

  setUnitSystem(DEFAULT_APP_SETTINGS.units);

  function put(settings: AppSettings, ready: boolean) {
    // Set before anything is redrawn, because texts read the units while they are drawn.
    setUnitSystem(settings.units);
    store.set({ settings, ready });
  }

  const write = () => void texts.write(APP_SETTINGS_KEY, JSON.stringify(store.get().settings));

  return {
    store,
    async load() {
      const stored = await texts.read(APP_SETTINGS_KEY);
      const changed = Object.keys(early).length > 0;
      put({ ...readAppSettings(stored), ...early }, true);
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
