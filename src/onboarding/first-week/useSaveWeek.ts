import { useCallback, useContext } from 'react';

import { WorkoutContext } from '@/engine/useWorkout';
import {
  unsavedSlots,
  templatesAndMaxima,
  type WeekSlots,
} from '@/onboarding/first-week/weekSource';
import { isOwnProfile } from '@/session/diaries';
import { SessionStoreContext } from '@/session/useVandelorix';
import { NO_CATALOG_TEXT, NO_PROFILE_TEXT, useCreateTemplatePlan } from '@/sets/useSetActions';
import { resolveTemplate } from '@/training-data/library/templateResolution';

/** Puts a week into the own diary's calendar; answers with what went wrong, or an empty text. */
export function useSaveWeek(): (week: { slots: WeekSlots }) => string {
  const session = useContext(SessionStoreContext);
  const workouts = useContext(WorkoutContext);
  const makePlan = useCreateTemplatePlan();
  return useCallback(
    week => {
      // Read only now, because another diary may have been opened while the answers were being
      // sent.
      const { selectedProfile: diary, session: account } = session?.get() ?? {};
      if (!workouts || !diary || !isOwnProfile(diary, account?.user.id)) return NO_PROFILE_TEXT;
      const { rows, savePlan, ...store } = workouts.get();
      const { bySlug, oneRms } = templatesAndMaxima(store);
      const plans = unsavedSlots(week, rows).map(({ day, template }) =>
        makePlan(diary.id, resolveTemplate(template, bySlug, oneRms), template, day),
      );
      // All or none: a diary with a part of the week would count as one in use.
      if (plans.includes(null)) return NO_CATALOG_TEXT;
      for (const plan of plans) if (plan) savePlan(plan);
      return '';
    },
    [session, workouts, makePlan],
  );
}
