import { useCallback, useMemo } from 'react';

import { useWorkout } from '@/engine/useWorkout';
import { HINTS } from '@/hints/hintCatalogue';
import type { HintAccount } from '@/hints/hintCatalogue';
import { clearHintViews } from '@/hints/hintViewCountsStore';
import { useHints } from '@/hints/useHints';
import type { Hints } from '@/hints/useHints';
import { useIsCoach, useOwnProfile } from '@/session/useDiaries';
import { useHasPhotoRecognition } from '@/session/useHasPhotoRecognition';
import { useVandelorix } from '@/session/useVandelorix';
import { experienceFromApi } from '@/training-data/goals/questionnaire';
import { useTrainingPreferences } from '@/training-data/goals/useTrainingPreferences';

interface HintAccountAccess extends Pick<Hints, 'markShown' | 'forget' | 'isShown'> {
  account: HintAccount;
  userId: string | null;
  switchOn: () => void;
  switchOff: () => void;
  /** Shows all hints again; returns the undo. */
  resetAll: () => () => void;
}

/** What the hints need to know of the account, and what it can do with all of them. */
export function useHintAccount(): HintAccountAccess {
  const { ready, disabled, shownKeys: shown, isShown, markShown, forget, setDisabled } = useHints();
  const userId = useVandelorix(({ session }) => session?.user.id) ?? null;
  const ownId = useOwnProfile()?.id;
  const own = useVandelorix(({ selectedProfile }) => selectedProfile?.id) === ownId && !!ownId;
  const coach = useIsCoach();
  const readsPhotos = useHasPhotoRecognition();
  const preferences = useTrainingPreferences(ownId);
  const history = useWorkout(store => store.history);
  const doneWorkouts = useMemo(
    () => (own && history ? history.filter(({ status }) => status === 'done').length : null),
    [own, history],
  );
  const account = {
    ready: ready && (!ownId || preferences !== null),
    disabled,
    shown,
    experienced: experienceFromApi(preferences?.experience) === 'pro',
    doneWorkouts,
    own,
    coach,
    readsPhotos,
  };
  const switchOn = useCallback(() => setDisabled(false), [setDisabled]);
  const switchOff = useCallback(() => setDisabled(true), [setDisabled]);

  function resetAll() {
    const answered = HINTS.map(({ key }) => key).filter(key => shown.includes(key));
    answered.forEach(forget);
    if (disabled) switchOn();
    if (userId) void clearHintViews(userId);
    return () => {
      answered.forEach(markShown);
      if (disabled) switchOff();
    };
  }

  return { account, userId, markShown, forget, isShown, switchOn, switchOff, resetAll };
}
