import { useContext, useEffect, useEffectEvent } from 'react';

import { useWorkout, WorkoutContext } from '@/engine/useWorkout';
import { retryUntilDone } from '@/foundation/retryUntilDoneService';
import { useHints } from '@/hints/useHints';
import { applyPendingFinale } from '@/onboarding/first-week/applyFinaleService';
import type { PendingFinale } from '@/onboarding/first-week/pendingFinaleStore';
import { useSaveWeek } from '@/onboarding/first-week/useSaveWeek';
import { weekAnswers } from '@/onboarding/first-week/weekAnswers';
import { confirmedSlots, weekInput, templatesAndMaxima } from '@/onboarding/first-week/weekSource';
import { useOwnProfile } from '@/session/useDiaries';
import { useVandelorix } from '@/session/useVandelorix';
import { NO_PROFILE_TEXT } from '@/sets/useSetActions';
import { buildFirstWeek } from '@/training-data/goals/firstWeek';
import { preferencesOf } from '@/training-data/goals/preferencesStore';
import { useTrainingPreferences } from '@/training-data/goals/useTrainingPreferences';

/** Carries out on the home what was chosen at the end of the questions, as soon as all it needs is there. */
export function useFinaleAfterSignIn(): void {
  const workouts = useContext(WorkoutContext);
  const saveWeek = useSaveWeek();
  const token = useVandelorix(session => session.token);
  const isSignedIn = useVandelorix(({ session }) => session !== null);
  const selectedId = useVandelorix(session => session.selectedProfile?.id);
  const ownId = useOwnProfile()?.id;
  const { ready: hintsKnown, markShown } = useHints();
  const isAnswered = useTrainingPreferences(ownId) !== null;
  const hasCatalog = useWorkout(store => store.catalog !== undefined);
  const hasHistory = useWorkout(store => store.history !== undefined);
  const isOwn = ownId !== undefined && ownId === selectedId;
  const isReady = isSignedIn && isOwn && hintsKnown && isAnswered && hasCatalog && hasHistory;

  const saveFirstWeek = useEffectEvent(({ pick, week: confirmed }: PendingFinale): string => {
    // Another diary may have been opened meanwhile.
    if (!workouts || !ownId || workouts.get().diary !== ownId) return NO_PROFILE_TEXT;
    // A diary in use has plans of its own, perhaps a coach's.
    if (workouts.get().rows.length > 0) return '';
    const source = templatesAndMaxima(workouts.get());
    const slots = confirmedSlots(confirmed, source);
    if (slots) return saveWeek({ slots });
    const picked = (pick ?? []).flatMap(id => source.templates.find(one => one.id === id) ?? []);
    // Read only now, because the answers may have been sent a moment ago.
    const answers = weekAnswers(preferencesOf(ownId));
    const week = buildFirstWeek(weekInput(source, answers, picked));
    return week ? saveWeek(week) : '';
  });

  useEffect(() => {
    if (!isReady || !token) return undefined;
    return retryUntilDone(() =>
      applyPendingFinale({
        token,
        markShown,
        saveWeek: async finale => {
          // The phone's own list may be from an earlier sign-in.
          await workouts?.get().refreshHistory();
          return saveFirstWeek(finale);
        },
      }),
    );
  }, [isReady, token, markShown, workouts]);
}
