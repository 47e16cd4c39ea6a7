import { memo, useState } from 'react';

import { GoalChoices } from '@/onboarding/steps/GoalChoices';
import { StepShell } from '@/onboarding/StepShell';
import { useOnboarding, useOnboardingStore } from '@/onboarding/useOnboarding';
import { useQuestionPage } from '@/onboarding/useQuestionPage';
import type { GoalId } from '@/records/workoutRecords';
import { normalizeGoals } from '@/training-data/goals/questionnaire';

export const GoalStep = memo(function GoalStep() {
  const { goOn, frame } = useQuestionPage('goal');
  const { update, savePreferencesSoon } = useOnboardingStore().get();
  const [picked, setPicked] = useState<GoalId | null>(null);
  // Several goals that were set elsewhere stay as long as nobody picks one here.
  const known = useOnboarding(({ answers, base }) =>
    picked ? null : (answers.goals ?? base.goals),
  );
  const goals = picked ? [picked] : normalizeGoals(known);

  function next() {
    savePreferencesSoon(update({ goals }));
    goOn();
  }

  return (
    <StepShell
      {...frame}
      title="Зачем вы тренируетесь?"
      ctaDisabled={goals.length === 0}
      onCta={next}
    >
      <GoalChoices selected={goals[0]} onSelect={setPicked} />
    </StepShell>
  );
});
