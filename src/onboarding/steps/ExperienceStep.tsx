import { memo, useState } from 'react';

import { OptionCards } from '@/onboarding/OptionCards';
import { StepShell } from '@/onboarding/StepShell';
import { useOnboarding, useOnboardingStore } from '@/onboarding/useOnboarding';
import { useQuestionPage } from '@/onboarding/useQuestionPage';
import type { ExperienceLevel } from '@/records/workoutRecords';
import { experienceFromApi, experienceOptions } from '@/training-data/goals/questionnaire';

export const ExperienceStep = memo(function ExperienceStep() {
  const { goOn, frame } = useQuestionPage('experience');
  const { update, savePreferencesSoon } = useOnboardingStore().get();
  const [chosen, setChosen] = useState<ExperienceLevel | null>(null);
  const experience = useOnboarding(
    ({ answers, base }) => chosen ?? answers.experience ?? experienceFromApi(base.experience),
  );

  function next() {
    if (!experience) return;
    savePreferencesSoon(update({ experience }));
    goOn();
  }

  return (
    <StepShell {...frame} title="Как давно тренируетесь?" ctaDisabled={!experience} onCta={next}>
      <OptionCards
        label="Опыт"
        options={experienceOptions}
        selected={experience}
        onSelect={setChosen}
      />
    </StepShell>
  );
});
