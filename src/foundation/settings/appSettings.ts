import { isUnitSystem, type UnitSystem } from '@/foundation/language/units';
import type { TEXT_BOOSTS } from '@/foundation/settings/textScale';
import { membersOf, parseStored } from '@/foundation/store/storedValue';
import type { ColorVision } from '@/foundation/theme/palettes';

export interface AppSettings {
  workoutTimerEnabled: boolean;
  restTimerEnabled: boolean;
  restMode: 'intensity' | 'fixed';
  restFixedS: number;
  /** Minutes after the signal until the rest display hides; null: never. */
  restAutoStop: 5 | 10 | 15 | null;
  units: UnitSystem;
  streakLook: 'rings' | 'bars';
  colorVision: ColorVision;
  /** Extra text size inside the active workout. */
  textBoost: (typeof TEXT_BOOSTS)[number];
  bigButtons: boolean;
  highContrast: boolean;
  boldText: boolean;
  /** The plan calendar shows one week. */
  calendarWeek: boolean;
  /** Earlier versions kept the weekly goal of the user's own diary here. */
  weekGoal?: unknown;
}

export const APP_SETTINGS_KEY = 'vandelorix.app-settings.v1';

/** 99 minutes 59 seconds. */
export const MAX_CUSTOM_REST_S = 5999;

export const DEFAULT_APP_SETTINGS: Readonly<AppSettings> = {
  workoutTimerEnabled: true,
  restTimerEnabled: false,
  restMode: 'intensity',
  restFixedS: 90,
  restAutoStop: 5,
  units: 'metric',
  streakLook: 'rings',
  colorVision: 'normal',
  textBoost: 1,
  bigButtons: false,
  highContrast: false,
  boldText: false,
  calendarWeek: false,
};

/** Members that the settings don't know stay in the record: other services keep theirs there. */
export function readAppSettings(stored: string | null): AppSettings {
  const settings = { ...DEFAULT_APP_SETTINGS, ...membersOf(parseStored(stored)) };
  if (!isUnitSystem(settings.units)) settings.units = DEFAULT_APP_SETTINGS.units;
  if (settings.restMode !== 'fixed') settings.restMode = 'intensity';
  if (!isFixedRest(settings.restFixedS)) settings.restFixedS = DEFAULT_APP_SETTINGS.restFixedS;
  return settings;
}

function isFixedRest(seconds: unknown): boolean {
  return Number.isInteger(seconds) && Number(seconds) >= 1 && Number(seconds) <= MAX_CUSTOM_REST_S;
}
