import { memo, useState } from 'react';
import { View } from 'react-native';

import type { Role } from '@/onboarding/onboardingService';
import { OptionCard } from '@/onboarding/OptionCard';
import { CoachConnection } from '@/onboarding/steps/role/CoachConnection';
import { useCoachCode } from '@/onboarding/steps/role/useCoachCode';
import { StepShell } from '@/onboarding/StepShell';
import { useOnboarding, useOnboardingStore } from '@/onboarding/useOnboarding';
import { useOnboardingStyles } from '@/onboarding/useOnboardingStyles';
import { useQuestion } from '@/onboarding/useQuestion';
import { roleOptions } from '@/training-data/goals/questionnaire';

export const RoleStep = memo(function RoleStep() {
  const { goOn, frame } = useQuestion('role');
  const { update } = useOnboardingStore().get();
  const styles = useOnboardingStyles();
  const [chosen, setChosen] = useState<Role | null>(null);
  const coachCode = useCoachCode();
  const role = useOnboarding(({ answers, initialRole }) => chosen ?? answers.role ?? initialRole);

  async function next() {
    if (!(await coachCode.connect(role))) return;
    update({ role });
    goOn();
  }

  return (
    <StepShell
      {...frame}
      title="Как вы тренируетесь?"
      ctaLabel={coachCode.connecting ? 'Подключаем…' : 'Продолжить'}
      ctaDisabled={coachCode.connecting}
      onCta={() => void next()}
    >
      <View
        accessibilityRole="radiogroup"
        accessibilityLabel="Как тренируетесь"
        style={styles.options}
      >
        {roleOptions.map(({ id, title, hint }) => (
          <OptionCard
            key={id}
            title={title}
            hint={hint}
            selected={id === role}
            onPress={() => setChosen(id)}
          />
        ))}
      </View>
      {role === 'coached' && <CoachConnection {...coachCode} onSubmit={() => void next()} />}
    </StepShell>
  );
});
