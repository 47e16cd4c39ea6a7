import { useCallback, useEffect, useMemo } from 'react';

import { useMyCoaches } from '@/coach/my-coach/useMyCoaches';
import { useWorkout } from '@/engine/useWorkout';
import { useOnScreenReturn } from '@/foundation/useOnScreenReturn';
import { FIRST_STEPS_KEYS, type FirstStepsView, firstStepsView } from '@/hints/firstSteps';
import { useHints } from '@/hints/useHints';
import { diaryFacts, type FirstStepsRole } from '@/home/first-steps/firstStepsFacts';
import { useCoachedProfiles, useIsCoach, useOwnProfile } from '@/session/useDiaries';
import { useVandelorix } from '@/session/useVandelorix';
import { useTrainingPreferences } from '@/training-data/goals/useTrainingPreferences';

export type FirstStepsModel = ReturnType<typeof useFirstSteps>;

/** The line "finished" stays until the next start of the app, though it counts as seen at once. */
let finishedBy: string | undefined;

/** The checklist of a newcomer. Showing it is what starts it. */
export function useFirstSteps() {
  const userId = useVandelorix(({ session }) => session?.user.id);
  const selectedId = useVandelorix(session => session.selectedProfile?.id);
  const own = useOwnProfile();
  const isOwn = own !== null && own.id === selectedId;
  const athletes = useCoachedProfiles();
  const isCoach = useIsCoach();
  const history = useWorkout(store => store.history);
  const { ready, isShown, markShown } = useHints();
  const preferences = useTrainingPreferences(own?.id);
  const asksForCoach = isOwn && !isCoach;
  const { coaches, settled, load } = useMyCoaches(asksForCoach ? own.id : null);

  const facts = useMemo(() => diaryFacts(history, userId), [history, userId]);
  // A plan outlives the coach who made it.
  const hasCoach = coaches ? coaches.length > 0 : Boolean(facts.coachPlan);
  const role = roleOf(isCoach, hasCoach, isShown);
  const coachKnown = !asksForCoach || hasCoach || settled;
  const known = isOwn && ready && history !== undefined && preferences !== null && coachKnown;
  // Without an answer nobody can say whether there is a coach.
  const isSure = role !== 'coached' || hasCoach || coaches !== null;

  const view: FirstStepsView =
    known && isSure
      ? firstStepsView(
          {
            ...facts,
            role,
            onboarded: preferences.onboarding_completed === true,
            coachName: coaches?.[0]?.display_name ?? null,
            lacksCoach: !hasCoach,
            athletes: athletes.length,
            shown: isShown,
          },
          userId !== undefined && finishedBy === userId,
        )
      : null;

  const kind = view?.kind;
  useEffect(() => {
    if (kind === 'finished') finishedBy = userId;
    const key = kind === 'finished' ? FIRST_STEPS_KEYS.finished : FIRST_STEPS_KEYS.started;
    if (kind && !isShown(key)) markShown(key);
  }, [kind, userId, isShown, markShown]);

  // A coach accepts on another phone, and is removed on another page.
  const isCoached = role === 'coached';
  useOnScreenReturn(useCallback(() => isCoached && load(), [isCoached, load]));

  return {
    view,
    role,
    hasCoach,
    /** The coach's next plan, with its day. */
    coachPlan: facts.coachPlan,
    /** False while something is not loaded that may change the steps. */
    known,
    /** The card may still appear. */
    isComing:
      isOwn &&
      ready &&
      !known &&
      !isShown(FIRST_STEPS_KEYS.hidden) &&
      !isShown(FIRST_STEPS_KEYS.finished),
    /** The only athlete; null when there are none or several. */
    athleteId: athletes.length === 1 ? (athletes[0]?.id ?? null) : null,
    hide: () => markShown(FIRST_STEPS_KEYS.hidden),
  };
}

function roleOf(
  isCoach: boolean,
  hasCoach: boolean,
  isShown: (key: string) => boolean,
): FirstStepsRole {
  if (isCoach || isShown(FIRST_STEPS_KEYS.roleCoach)) return 'coach';
  return hasCoach || isShown(FIRST_STEPS_KEYS.roleCoached) ? 'coached' : 'self';
}
