import { putWeekGoalProfilesProfileIdWeekGoalPut } from '@/api/operations';
import { APP_SETTINGS_KEY } from '@/foundation/settings/appSettings';
import { membersOf, parseStored } from '@/foundation/store/storedValue';
import type { TrainingPreferences, WeekGoal } from '@/records/workoutRecords';
import { accessErrorMessage } from '@/session/accessErrors';
import { appSource, createPreferenceCopies } from '@/training-data/goals/preferenceCopiesStore';
import {
  deviceTimeZone,
  NO_GOAL_CHANGES,
  readWeekGoal,
  weekGoalFromPreferences,
} from '@/training-data/weekStreak';

export const OWNER_ONLY = 'Цель недели меняет только владелец дневника.';
const NOT_SAVED = 'Не удалось сохранить цель. Попробуйте ещё раз.';

/** The weekly goals of the diaries. */
export function createWeekGoals(source = appSource) {
  let earlier: Promise<WeekGoal | null> | undefined;

  /** Earlier versions kept the user's own goal in the app's settings. */
  async function earlierGoal(): Promise<WeekGoal | null> {
    const text = await source.disk.get(APP_SETTINGS_KEY).catch(() => null);
    const goal = membersOf(parseStored(text)).weekGoal;
    const valid = typeof goal === 'number' && goal >= 1 && goal <= 7;
    return valid ? { goal, changes: NO_GOAL_CHANGES } : null;
  }

  return createPreferenceCopies<WeekGoal>(
    {
      key: 'vandelorix.week-goal.v1.',
      stored: (text, own) => readWeekGoal(text) ?? (own ? (earlier ??= earlierGoal()) : null),
      of: weekGoalFromPreferences,
      renews: false,
      dropsLate: true,
    },
    source,
  );
}

export const weekGoals = createWeekGoals();

export const rememberWeekGoal = (profileId: string, preferences: TrainingPreferences): void =>
  weekGoals.remember(profileId, preferences);

/** Null on success, else a text for the user; nothing is kept for later. */
export async function saveWeekGoal(
  profileId: string,
  days_per_week: number,
): Promise<string | null> {
  try {
    const body = { days_per_week, time_zone: deviceTimeZone() };
    const answer = await putWeekGoalProfilesProfileIdWeekGoalPut(profileId, body);
    rememberWeekGoal(profileId, answer);
    return null;
  } catch (error) {
    return accessErrorMessage(error, NOT_SAVED, OWNER_ONLY);
  }
}
