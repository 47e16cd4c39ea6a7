import { dayKey, startOfWeek } from '@/foundation/language/days';
import { useAppSetting } from '@/foundation/settings/useAppSettings';
import { useStore } from '@/foundation/store/useStore';
import type { Profile } from '@/records/accountRecords';
import type { GoalChange, WeekGoal } from '@/records/workoutRecords';
import { useVandelorix } from '@/session/useVandelorix';
import { GOAL_OWNER_ONLY, saveWeekGoal } from '@/training-data/goals/preferencesService';
import { preferencesStore } from '@/training-data/goals/preferencesStore';
import { useFreshPreferences } from '@/training-data/goals/useProfileGoals';
import {
  DEFAULT_WEEK_GOAL,
  goalAtWeek,
  NO_GOAL_CHANGES,
  weekGoalFromPreferences,
} from '@/training-data/weekStreak';

export interface EditableWeekGoal {
  /** Workouts a week, this week. */
  goal: number;
  changes: GoalChange[];
  /** False while the diary's own goal may still come. */
  known: boolean;
  /** Only the diary's owner may. */
  canChange: boolean;
  /** Resolves to null, or to a text for the user. */
  save: (daysPerWeek: number) => Promise<string | null>;
}

const UNKNOWN: WeekGoal = { goal: DEFAULT_WEEK_GOAL, changes: NO_GOAL_CHANGES };

const goalNow = (record: WeekGoal, now = new Date()) =>
  goalAtWeek(dayKey(startOfWeek(now)), record);

/** `listed` is the goal in the coach's list: it counts until the diary itself tells one. */
export function useWeekGoal(
  profile: Profile | null | undefined,
  listed?: number | null,
): EditableWeekGoal {
  const id = profile?.id ?? '';
  const canChange = profile?.role === 'owner';
  const known = useFreshPreferences(id);
  const earlier = useAppSetting('weekGoal');
  const isEarlier =
    profile?.relationship === 'self' && typeof earlier === 'number' && earlier >= 1 && earlier <= 7;
  const otherwise = isEarlier ? earlier : listed;
  const record =
    weekGoalFromPreferences(known ?? {}) ??
    (otherwise ? { goal: otherwise, changes: NO_GOAL_CHANGES } : null);
  const shown = record ?? UNKNOWN;
  // Whole preferences kept from an earlier start also tell when the diary has no goal.
  const isTold = known?.equipment !== undefined || record !== null;
  // Selected together, so that an answer that tells nothing new doesn't redraw the page.
  const isKnown = useStore(preferencesStore.asked, all => isTold || id in all);
  return {
    goal: goalNow(shown),
    changes: shown.changes,
    known: isKnown,
    canChange,
    save: async daysPerWeek => (canChange ? saveWeekGoal(id, daysPerWeek) : GOAL_OWNER_ONLY),
  };
}

export const useSelectedWeekGoal = (): EditableWeekGoal =>
  useWeekGoal(useVandelorix(session => session.selectedProfile));
