import { setUnitSystem } from '@/foundation/language/units';
import {
  APP_SETTINGS_KEY,
  type AppSettings,
  DEFAULT_APP_SETTINGS,
  readAppSettings,
} from '@/foundation/settings/appSettings';
import type { TextSlots } from '@/foundation/store/retryingDiskStore';
import { createStore, type Store } from '@/foundation/store/store';
import { createTextStorage } from '@/foundation/store/textStorageService';
import { withEqualParts } from '@/foundation/store/withEqualParts';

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

export function createSettingsService(disk: TextSlots): SettingsService {
  const store = createStore<SettingsState>({ settings: DEFAULT_APP_SETTINGS, ready: false });
  let early: Partial<AppSettings> = {};
  const texts = createTextStorage(disk);

  setUnitSystem(DEFAULT_APP_SETTINGS.units);

  function put(settings: AppSettings, ready: boolean) {
    // Set before anything is redrawn, because texts read the units while they are drawn.
    setUnitSystem(settings.units);
    store.set(now => withEqualParts(now, { settings, ready }));
  }

  const write = () => void texts.write(APP_SETTINGS_KEY, JSON.stringify(store.get().settings));

  disk.onChangedElsewhere?.(async () => {
    const stored = await texts.read(APP_SETTINGS_KEY);
    if (stored && store.get().ready) put(readAppSettings(stored), true);
  });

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
