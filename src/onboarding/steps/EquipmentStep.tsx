import { memo, useState } from 'react';

import { toggled } from '@/foundation/toggled';
import { EquipmentTiles } from '@/onboarding/steps/equipment/EquipmentTiles';
import { PresetPills } from '@/onboarding/steps/equipment/PresetPills';
import { StepShell } from '@/onboarding/StepShell';
import { useOnboarding, useOnboardingStore } from '@/onboarding/useOnboarding';
import { useQuestionPage } from '@/onboarding/useQuestionPage';
import type { EquipmentItem } from '@/records/workoutRecords';
import {
  equipmentFromApi,
  GYM_EQUIPMENT,
  knownEquipment,
} from '@/training-data/goals/questionnaire';

export const EquipmentStep = memo(function EquipmentStep() {
  const { goOn, frame } = useQuestionPage('equipment');
  const { update } = useOnboardingStore().get();
  const [chosen, setChosen] = useState<readonly EquipmentItem[] | null>(null);
  const answered = useOnboarding(({ answers }) => answers.equipment);
  const stored = useOnboarding(({ base }) => base.equipment);
  const isKnown = useOnboarding(({ signedIn }) => !signedIn) || stored !== undefined;
  const before = stored?.length ? equipmentFromApi(stored) : null;
  const items = chosen ?? (answered ? knownEquipment(answered) : (before ?? GYM_EQUIPMENT));

  function next() {
    // What is stored already, or may still turn out to be, isn't replaced by what nobody has touched.
    if (chosen || (!before && isKnown)) update({ equipment: [...items] });
    goOn();
  }

  return (
    <StepShell
      {...frame}
      title="Где вы тренируетесь?"
      lead="Отметьте доступное оборудование."
      ctaLabel="Готово"
      onCta={next}
    >
      <PresetPills items={items} role="button" onChange={setChosen} />
      <EquipmentTiles items={items} onPress={item => setChosen(toggled(items, item))} />
    </StepShell>
  );
});
