import { useMemo } from 'react';

import { useWorkout } from '@/engine/useWorkout';
import type { WeekAnswers } from '@/onboarding/first-week/weekAnswers';
import { weekInput, type WeekSource, weekSource } from '@/onboarding/first-week/weekSource';
import type { WorkoutTemplate } from '@/records/templateTypes';
import { buildFirstWeek, type FirstWeekPlan } from '@/training-data/goals/firstWeek';

export const useWeekSource = (): WeekSource => useWorkout(weekSource);

/** The week that fits the answers; null when no template does, or before there are answers. */
export function useFirstWeek(
  answers: WeekAnswers | null,
  pick: readonly WorkoutTemplate[] | null = null,
): { week: FirstWeekPlan | null; source: WeekSource } {
  const source = useWeekSource();
  const week = useMemo(
    () => answers && buildFirstWeek(weekInput(source, answers, pick ?? undefined)),
    [source, answers, pick],
  );
  return { week, source };
}
