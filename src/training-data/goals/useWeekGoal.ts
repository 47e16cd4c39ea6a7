import { useFocusEffect } from 'expo-router';
import { useCallback, useMemo } from 'react';

import { dayKey, startOfWeek } from '@/foundation/language/days';
import { useAppSetting } from '@/foundation/settings/useAppSettings';
import { useStore } from '@/foundation/store/useStore';
import type { Profile } from '@/records/accountRecords';
import type { GoalChange, WeekGoal } from '@/records/workoutRecords';
import { useVandelorix } from '@/session/useVandelorix';
import { preferences, preferencesOf } from '@/training-data/goals/preferencesStore';
import { OWNER_ONLY, saveWeekGoal } from '@/training-data/goals/weekGoalStore';
import {
  DEFAULT_WEEK_GOAL,
  goalAtWeek,
  NO_GOAL_CHANGES,
  weekGoalFromPreferences,
} from '@/training-data/weekStreak';

export interface WeekGoalSource {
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

const goalNow = (record: WeekGoal, now = new Date()) =>
  goalAtWeek(dayKey(startOfWeek(now)), record);

const UNKNOWN: WeekGoal = { goal: DEFAULT_WEEK_GOAL, changes: NO_GOAL_CHANGES };

function useKnownGoal(id: string, own: boolean): WeekGoal | null {
  const known = useStore(preferences.store, all => all[id]?.known);
  const earlier = useAppSetting('weekGoal');
  return useMemo(() => {
    const goal = weekGoalFromPreferences(known ?? {});
    const isEarlier = own && typeof earlier === 'number' && earlier >= 1 && earlier <= 7;
    return goal ?? (isEarlier ? { goal: earlier, changes: NO_GOAL_CHANGES } : null);
  }, [known, earlier, own]);
}

export function useWeekGoal(profile: Profile | null | undefined): WeekGoalSource {
  const id = profile?.id ?? '';
  const own = profile?.relationship === 'self';
  const canChange = profile?.role === 'owner';
  const known = useKnownGoal(id, own);
  const isAsked = useStore(preferences.asked, all => id in all);
  // Preferences kept from an earlier start also tell when the diary has no goal.
  const isKept = useStore(preferences.store, all => preferencesOf(id, all) !== null);
  const record = known ?? UNKNOWN;

  useFocusEffect(
    useCallback(() => {
      if (id) void preferences.refresh(id);
    }, [id]),
  );

  const save = useCallback(
    async (daysPerWeek: number) => (canChange ? saveWeekGoal(id, daysPerWeek) : OWNER_ONLY),
    [id, canChange],
  );
  return {
    goal: goalNow(record),
    changes: record.changes,
    known: isAsked || isKept || known !== null,
    canChange,
    save,
  };
}

export const useSelectedWeekGoal = (): WeekGoalSource =>
  useWeekGoal(useVandelorix(session => session.selectedProfile));
