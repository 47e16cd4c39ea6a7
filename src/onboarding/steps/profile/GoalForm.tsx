import { useState } from 'react';

import { GoalChoices } from '@/onboarding/steps/GoalChoices';
import { SaveAnswerButton } from '@/onboarding/steps/profile/SaveAnswerButton';
import type { ProfileSaves } from '@/onboarding/steps/profile/useProfileSaves';
import { normalizeGoals } from '@/training-data/goals/questionnaire';

interface GoalFormProps {
  known: readonly string[] | undefined;
  saves: ProfileSaves;
}

export function GoalForm({ known, saves }: GoalFormProps) {
  const [goals, setGoals] = useState(() => normalizeGoals(known));
  return (
    <>
      <GoalChoices selected={goals[0]} onSelect={goal => setGoals([goal])} />
      <SaveAnswerButton
        saves={saves}
        disabled={goals.length === 0}
        onPress={() => saves.saveAnswers({ goals })}
      />
    </>
  );
}
