import { useContext, useEffect, useEffectEvent } from 'react';

import { useWorkout, WorkoutContext } from '@/engine/useWorkout';
import { useHints } from '@/hints/useHints';
import { applyPendingFinale } from '@/onboarding/first-week/applyFinaleService';
import { useSaveWeek } from '@/onboarding/first-week/useSaveWeek';
import { weekAnswers } from '@/onboarding/first-week/weekAnswers';
import { weekInput, weekSource } from '@/onboarding/first-week/weekSource';
import { useOwnProfile } from '@/session/useDiaries';
import { useVandelorix } from '@/session/useVandelorix';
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

  const saveFirstWeek = useEffectEvent((pick: readonly string[] | null): string => {
    if (!workouts || !ownId) return '';
    const source = weekSource(workouts.get());
    const picked = (pick ?? []).flatMap(id => source.templates.find(one => one.id === id) ?? []);
    // Read only now, because the answers may have been sent a moment ago.
    const answers = weekAnswers(preferencesOf(ownId));
    const week = buildFirstWeek(weekInput(source, answers, picked));
    return week ? saveWeek(week) : '';
  });

  useEffect(() => {
    if (!isReady || !token) return;
    void applyPendingFinale({ token, markShown, saveWeek: pick => saveFirstWeek(pick) });
  }, [isReady, token, markShown]);
}
