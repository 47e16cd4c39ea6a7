import { useCallback, useContext } from 'react';

import { WorkoutContext } from '@/engine/useWorkout';
import { unsavedSlots, weekSource } from '@/onboarding/first-week/weekSource';
import { isOwnProfile } from '@/session/diaries';
import { SessionStore } from '@/session/useVandelorix';
import { NO_CATALOG, NO_PROFILE, useSetPlan } from '@/sets/useSetActions';
import type { FirstWeekPlan } from '@/training-data/goals/firstWeek';
import { resolveTemplate } from '@/training-data/library/templateResolution';

/** Puts a week into the own diary's calendar; answers with what went wrong, or an empty text. */
export function useSaveWeek(): (week: FirstWeekPlan) => string {
  const session = useContext(SessionStore);
  const workouts = useContext(WorkoutContext);
  const makePlan = useSetPlan();
  return useCallback(
    week => {
      // Read only now, because another diary may have been opened while the answers were being
      // sent.
      const { selectedProfile: diary, session: account } = session?.get() ?? {};
      if (!workouts || !diary || !isOwnProfile(diary, account?.user.id)) return NO_PROFILE;
      const { rows, savePlan, ...store } = workouts.get();
      const { bySlug, oneRms } = weekSource(store);
      for (const { day, template } of unsavedSlots(week, rows)) {
        const entries = resolveTemplate(template, bySlug, oneRms);
        const plan = makePlan(diary.id, entries, template, day);
        if (!plan) return NO_CATALOG;
        savePlan(plan);
      }
      return '';
    },
    [session, workouts, makePlan],
  );
}
