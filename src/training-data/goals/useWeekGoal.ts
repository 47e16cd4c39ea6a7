import { useFocusEffect } from 'expo-router';
import { useCallback } from 'react';

import { dayKey, startOfWeek } from '@/foundation/language/days';
import { useStore } from '@/foundation/store/useStore';
import type { Profile } from '@/records/accountRecords';
import type { GoalChange, WeekGoal } from '@/records/workoutRecords';
import { useVandelorix } from '@/session/useVandelorix';
import { OWNER_ONLY, saveWeekGoal, weekGoals } from '@/training-data/goals/weekGoalStore';
import { DEFAULT_WEEK_GOAL, goalAtWeek, NO_GOAL_CHANGES } from '@/training-data/weekStreak';

interface WeekGoalSource {
  /** Workouts a week, this week. */
  goal: number;
  changes: GoalChange[];
  /** Only the diary's owner may. */
  canChange: boolean;
  /** Resolves to null, or to a text for the user. */
  save: (daysPerWeek: number) => Promise<string | null>;
}

const UNKNOWN: WeekGoal = { goal: DEFAULT_WEEK_GOAL, changes: NO_GOAL_CHANGES };

const goalNow = (record: WeekGoal, now = new Date()) =>
  goalAtWeek(dayKey(startOfWeek(now)), record);

export function useWeekGoal(profile: Profile | null | undefined): WeekGoalSource {
  const id = profile?.id ?? '';
  const own = profile?.relationship === 'self';
  const canChange = profile?.role === 'owner';
  const record = useStore(weekGoals.store, all => all[id]) ?? UNKNOWN;

  useFocusEffect(
    useCallback(() => {
      if (id) void weekGoals.refresh(id, own);
    }, [id, own]),
  );

  const save = useCallback(
    async (daysPerWeek: number) => (canChange ? saveWeekGoal(id, daysPerWeek) : OWNER_ONLY),
    [id, canChange],
  );
  return { goal: goalNow(record), changes: record.changes, canChange, save };
}

export const useSelectedWeekGoal = (): WeekGoalSource =>
  useWeekGoal(useVandelorix(session => session.selectedProfile));
