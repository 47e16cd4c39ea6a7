import { useCallback, useContext } from 'react';

import { WorkoutContext } from '@/engine/useWorkout';
import { unsavedSlots, weekSource, type WeekSlots } from '@/onboarding/first-week/weekSource';
import { isOwnProfile } from '@/session/diaries';
import { SessionStore } from '@/session/useVandelorix';
import { NO_CATALOG, NO_PROFILE, useSetPlan } from '@/sets/useSetActions';
import { resolveTemplate } from '@/training-data/library/templateResolution';

/** Puts a week into the own diary's calendar; answers with what went wrong, or an empty text. */
export function useSaveWeek(): (week: { slots: WeekSlots }) => string {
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
      const plans = unsavedSlots(week, rows).map(({ day, template }) =>
        makePlan(diary.id, resolveTemplate(template, bySlug, oneRms), template, day),
      );
      // All or none: a diary with a part of the week would count as one in use.
      if (plans.includes(null)) return NO_CATALOG;
      for (const plan of plans) if (plan) savePlan(plan);
      return '';
    },
    [session, workouts, makePlan],
  );
}
