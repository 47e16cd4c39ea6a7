import { useState } from 'react';

import { GoalChoices } from '@/onboarding/steps/GoalChoices';
import { StepShell } from '@/onboarding/StepShell';
import { useOnboarding } from '@/onboarding/useOnboarding';
import { useQuestion } from '@/onboarding/useQuestion';
import type { GoalId } from '@/records/workoutRecords';
import { normalizeGoals } from '@/training-data/goals/questionnaire';

export function GoalStep() {
  const { goOn, frame } = useQuestion('goal');
  const { answers, base, update, savePreferencesSoon } = useOnboarding();
  const [picked, setPicked] = useState<GoalId | null>(null);
  // Several goals from elsewhere stay as long as nobody picks one.
  const goals = picked ? [picked] : normalizeGoals(answers.goals ?? base.goals);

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
}
