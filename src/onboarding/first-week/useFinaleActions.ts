import { useNavigation, useRouter } from 'expo-router';
import { useRef, useState } from 'react';

import { useHints } from '@/hints/useHints';
import { startFirstSteps } from '@/onboarding/first-week/applyFinaleService';
import { setPendingFinale } from '@/onboarding/first-week/pendingFinaleStore';
import { useSaveWeek } from '@/onboarding/first-week/useSaveWeek';
import type { Role } from '@/onboarding/onboardingService';
import { useOnboarding } from '@/onboarding/useOnboarding';
import type { WorkoutTemplate } from '@/records/templateTypes';
import type { FirstWeekPlan } from '@/training-data/goals/firstWeek';

interface Ending {
  role: Role;
  weekNow: () => FirstWeekPlan | null;
  /** The user's own choice of templates. */
  pick: readonly WorkoutTemplate[] | null;
}

/** The ways out of the questionnaire: into the app, or to the registration for those without an account. */
export function useFinaleActions({ role, weekNow, pick }: Ending) {
  const router = useRouter();
  const navigation = useNavigation();
  const { signedIn, finish, markCompleted } = useOnboarding();
  const { markShown } = useHints();
  const saveWeek = useSaveWeek();
  const running = useRef(false);
  const [busy, setBusy] = useState(false);
  const [error, setError] = useState('');

  async function leave(go: () => void, saves: boolean) {
    setBusy(true);
    setError('');
    await finish();
    const week = saves ? weekNow() : null;
    const failure = week ? saveWeek(week) : '';
    if (failure) {
      setError(failure);
      setBusy(false);
      running.current = false;
      return;
    }
    startFirstSteps(role, markShown);
    go();
  }

  async function register(saves: boolean) {
    markCompleted();
    const chosen = saves && pick ? pick.map(({ id }) => id) : null;
    const confirmed = saves ? weekNow()?.slots : undefined;
    await setPendingFinale({
      save: saves,
      pick: chosen,
      week: confirmed?.map(({ day, template }) => ({ day, template: template.id })),
      role,
    });
    if (navigation.isFocused()) router.push('/register');
    running.current = false;
  }

  /** A second press must not plan the week twice or open two pages. */
  function end(go: () => void, saves = false) {
    if (running.current) return;
    running.current = true;
    void (signedIn ? leave(go, saves) : register(saves));
  }
  return { end, busy, error };
}
