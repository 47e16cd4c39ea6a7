import { createContext, useContext } from 'react';

import type { UnitSystem } from '@/foundation/language/units';
import { type AppSettings, DEFAULT_APP_SETTINGS } from '@/foundation/settings/appSettings';
import type { SettingsService, SettingsState } from '@/foundation/settings/appSettingsService';
import { createStore } from '@/foundation/store/store';
import { useStore } from '@/foundation/store/useStore';

export const AppSettingsContext = createContext<Pick<SettingsService, 'store' | 'update'>>({
  store: createStore<SettingsState>({ settings: DEFAULT_APP_SETTINGS, ready: false }),
  update: () => undefined,
});

/** The whole record: the caller redraws on every change of any setting. */
export function useAppSettings() {
  const { store, update } = useContext(AppSettingsContext);
  return { ...useStore(store, state => state), update };
}

/** One setting; the caller redraws only when that one changes. */
export function useAppSetting<K extends keyof AppSettings>(name: K): AppSettings[K] {
  return useStore(useContext(AppSettingsContext).store, state => state.settings[name]);
}

/**
 * For texts that are worked out once and kept. Components that use the theme are redrawn with other
 * units anyway.
 */
export function useUnits(): UnitSystem {
  return useAppSetting('units');
}

export function useFixedRestS(): number | null {
  const mode = useAppSetting('restMode');
  const seconds = useAppSetting('restFixedS');
  return mode === 'fixed' ? seconds : null;
}
