import { type Href, useRouter } from 'expo-router';
import { useMemo, useState } from 'react';

import { useMyCoaches } from '@/coach/my-coach/useMyCoaches';
import { useWorkout } from '@/engine/useWorkout';
import { useGoBack } from '@/foundation/useGoBack';
import { coachConnection, coachPlans } from '@/onboarding/first-week/coachConnection';
import { CoachedFinale } from '@/onboarding/first-week/CoachedFinale';
import { CoachFinale } from '@/onboarding/first-week/CoachFinale';
import { SelfFinale } from '@/onboarding/first-week/SelfFinale';
import { useFinaleActions } from '@/onboarding/first-week/useFinaleActions';
import { useFirstWeek } from '@/onboarding/first-week/useFirstWeek';
import { weekAnswers } from '@/onboarding/first-week/weekAnswers';
import { useInviteKind } from '@/onboarding/useInviteKind';
import { useOnboarding } from '@/onboarding/useOnboarding';
import type { WorkoutTemplate } from '@/records/templateTypes';
import { resetTo } from '@/session/resetTo';
import { stepRoutes } from '@/training-data/goals/questionnaire';

/** The end of the questions: what comes first depends on how one trains. */
export function DoneStep() {
  const router = useRouter();
  const back = useGoBack(stepRoutes.equipment);
  const { answers, base, selfProfile, signedIn, initialRole, invite } = useOnboarding();
  const role = answers.role ?? initialRole;
  const [pick, setPick] = useState<WorkoutTemplate[] | null>(null);
  const given = useMemo(() => weekAnswers(base, answers), [base, answers]);
  const { week, weekNow, today, source } = useFirstWeek(given, pick);
  const { end, busy, error } = useFinaleActions({ role, weekNow, pick });

  const openInvite = useInviteKind(invite) === 'over' ? '' : invite;
  const ownId = signedIn ? (selfProfile?.id ?? null) : null;
  const { coaches } = useMyCoaches(role === 'coached' ? ownId : null);
  const history = useWorkout(store => store.history);
  const plans = useMemo(
    () => (signedIn && history ? coachPlans(history) : []),
    [signedIn, history],
  );

  const goHome = () => resetTo(router, '/workout');
  const goTo = (path: Href) => () => {
    goHome();
    router.push(path);
  };
  const primaryLabel = signedIn ? undefined : 'Сохранить и начать';

  if (role === 'coach') {
    return (
      <CoachFinale
        onAdd={add => end(() => resetTo(router, { pathname: '/athletes-tab', params: { add } }))}
        onOwn={() => end(goHome)}
        primaryLabel={primaryLabel}
        busy={busy}
        onBack={back}
      />
    );
  }
  if (role === 'coached') {
    return (
      <CoachedFinale
        connection={coachConnection({
          signedIn: signedIn === true,
          invite: openInvite,
          coaches,
          plans,
        })}
        coachName={coaches?.[0]?.display_name ?? null}
        profileId={ownId}
        plans={plans}
        onHome={() => end(goHome)}
        onOwnWorkout={() => end(goTo('/exercise-picker'))}
        onMeasure={() => end(goTo('/body-add'))}
        primaryLabel={primaryLabel}
        busy={busy}
        onBack={back}
      />
    );
  }
  return (
    <SelfFinale
      answers={given}
      source={source}
      week={week}
      today={today}
      pick={pick}
      onPick={setPick}
      onSave={() => end(goHome, true)}
      onLater={() => end(goHome)}
      onBack={back}
      onChooseSet={() => end(goTo('/sets'))}
      onBuild={() => end(goTo('/exercise-picker'))}
      busy={busy}
      error={error}
    />
  );
}
