import { memo, useState } from 'react';
import { View } from 'react-native';

import { OptionCard } from '@/onboarding/OptionCard';
import { StepShell } from '@/onboarding/StepShell';
import { useOnboarding, useOnboardingStore } from '@/onboarding/useOnboarding';
import { useOnboardingStyles } from '@/onboarding/useOnboardingStyles';
import { useQuestion } from '@/onboarding/useQuestion';
import type { ExperienceLevel } from '@/records/workoutRecords';
import { experienceFromApi, experienceOptions } from '@/training-data/goals/questionnaire';

export const ExperienceStep = memo(function ExperienceStep() {
  const { goOn, frame } = useQuestion('experience');
  const { update, savePreferencesSoon } = useOnboardingStore().get();
  const styles = useOnboardingStyles();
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
      <View accessibilityRole="radiogroup" accessibilityLabel="Опыт" style={styles.options}>
        {experienceOptions.map(({ id, title, hint }) => (
          <OptionCard
            key={id}
            title={title}
            hint={hint}
            selected={id === experience}
            onPress={() => setChosen(id)}
          />
        ))}
      </View>
    </StepShell>
  );
});
