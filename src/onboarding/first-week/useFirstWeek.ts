import { useCallback, useMemo, useState } from 'react';

import { useWorkout } from '@/engine/useWorkout';
import { dayKey, fromDayKey } from '@/foundation/language/days';
import { useToday } from '@/foundation/useToday';
import type { WeekAnswers } from '@/onboarding/first-week/weekAnswers';
import {
  trainedWorkouts,
  weekInput,
  type WeekSource,
  templatesAndMaxima,
} from '@/onboarding/first-week/weekSource';
import type { WorkoutTemplate } from '@/records/templateTypes';
import { buildFirstWeek, type FirstWeekPlan } from '@/training-data/goals/firstWeek';

export const useWeekSource = (): WeekSource => useWorkout(templatesAndMaxima);

interface FirstWeek {
  /** The week that fits the answers; null when no template does, or before there are answers. */
  week: FirstWeekPlan | null;
  /** The week to save: after midnight it begins on the new day, even if the old one is still shown. */
  weekNow: () => FirstWeekPlan | null;
  /** The moment from which the shown week was planned. */
  today: Date;
  source: WeekSource;
}

export function useFirstWeek(
  answers: WeekAnswers | null,
  pick: readonly WorkoutTemplate[] | null = null,
): FirstWeek {
  const source = useWeekSource();
  const day = useToday();
  const [opened] = useState(() => new Date());
  const today = useMemo(() => (dayKey(opened) === day ? opened : fromDayKey(day)), [opened, day]);
  const trained = useWorkout(store => (answers ? trainedWorkouts(store) : undefined));
  const weekFrom = useCallback(
    (now: Date) => {
      if (!answers) return null;
      const input = weekInput(source, answers, pick ?? undefined, now);
      return buildFirstWeek({ ...input, trained });
    },
    [source, answers, pick, trained],
  );
  const week = useMemo(() => weekFrom(today), [weekFrom, today]);
  const weekNow = () => {
    const now = new Date();
    return dayKey(now) === dayKey(today) ? week : weekFrom(now);
  };
  return { week, weekNow, today, source };
}
