import { putWeekGoalProfilesProfileIdWeekGoalPut } from '@/api/operations';
import { accessErrorMessage } from '@/session/accessErrors';
import { rememberWeekGoal } from '@/training-data/goals/preferencesStore';
import { deviceTimeZone } from '@/training-data/weekStreak';

export const OWNER_ONLY = 'Цель недели меняет только владелец дневника.';
const NOT_SAVED = 'Не удалось сохранить цель. Попробуйте ещё раз.';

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
