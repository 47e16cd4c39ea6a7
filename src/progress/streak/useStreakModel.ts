import { useMemo } from 'react';

import { useWorkout } from '@/engine/useWorkout';
import { useToday } from '@/foundation/useToday';
import { useSelectedWeekGoal } from '@/training-data/goals/useWeekGoal';
import { streakModel } from '@/training-data/weekStreak';

/**
 * The weeks of the selected diary, at least so many, and the goal that they are measured by. The weeks
 * are absent until both are known.
 */
export function useStreakModel(minWeeks: number) {
  const history = useWorkout(store => store.history);
  const weekGoal = useSelectedWeekGoal();
  const { goal, changes, known } = weekGoal;
  const today = useToday();
  const model = useMemo(
    () =>
      known && history ? streakModel(history, goal, { minWeeks, goalChanges: changes }) : undefined,
    // oxlint-disable-next-line react/exhaustive-deps -- the last week is today's
    [history, goal, changes, known, minWeeks, today],
  );
  return { model, weekGoal };
}
