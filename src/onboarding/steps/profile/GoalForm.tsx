import { useState } from 'react';

import { MainButton } from '@/foundation/ui/MainButton';
import { GoalChoices } from '@/onboarding/steps/GoalChoices';
import { FormError } from '@/onboarding/steps/profile/FormText';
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
      <FormError text={saves.error} />
      <MainButton
        label="Сохранить"
        busy={saves.busy}
        disabled={goals.length === 0}
        onPress={() => saves.saveAnswers({ goals })}
      />
    </>
  );
}
