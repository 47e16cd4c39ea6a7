import { memo, useEffect, useRef, useState } from 'react';
import type { ScrollViewInstance } from 'react-native';

import type { Role } from '@/onboarding/onboardingService';
import { OptionCards } from '@/onboarding/OptionCards';
import { ConnectCoach } from '@/onboarding/steps/role/ConnectCoach';
import { useCoachCode } from '@/onboarding/steps/role/useCoachCode';
import { StepShell } from '@/onboarding/StepShell';
import { useOnboarding, useOnboardingStore } from '@/onboarding/useOnboarding';
import { useQuestionPage } from '@/onboarding/useQuestionPage';
import { roleOptions } from '@/training-data/goals/questionnaire';

export const RoleStep = memo(function RoleStep() {
  const { goOn, frame } = useQuestionPage('role');
  const { update } = useOnboardingStore().get();
  const [chosen, setChosen] = useState<Role | null>(null);
  const coachCode = useCoachCode();
  const role = useOnboarding(({ answers, initialRole }) => chosen ?? answers.role ?? initialRole);

  // The error stands under the field, and the keyboard leaves little room there.
  const column = useRef<ScrollViewInstance>(null);
  useEffect(() => {
    if (coachCode.error) column.current?.scrollToEnd();
  }, [coachCode.error]);

  const next = () =>
    coachCode.connect(role, () => {
      update({ role });
      goOn();
    });

  return (
    <StepShell
      {...frame}
      title="Как вы тренируетесь?"
      ctaLabel={coachCode.connecting ? 'Подключаем…' : 'Продолжить'}
      ctaDisabled={coachCode.connecting}
      onCta={next}
      column={column}
    >
      <OptionCards
        label="Как тренируетесь"
        options={roleOptions}
        selected={role}
        onSelect={setChosen}
      />
      {role === 'coached' && <ConnectCoach {...coachCode} onSubmit={next} />}
    </StepShell>
  );
});
