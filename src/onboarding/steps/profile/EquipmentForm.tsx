import { useState } from 'react';

import { toggled } from '@/foundation/toggled';
import { EquipmentTiles } from '@/onboarding/steps/equipment/EquipmentTiles';
import { PresetPills } from '@/onboarding/steps/equipment/PresetPills';
import { FormHint } from '@/onboarding/steps/profile/FormHint';
import { SaveAnswerButton } from '@/onboarding/steps/profile/SaveAnswerButton';
import type { ProfileSaves } from '@/onboarding/steps/profile/useProfileSaves';
import type { EquipmentItem } from '@/records/workoutRecords';
import { equipmentFromApi, GYM_EQUIPMENT } from '@/training-data/goals/questionnaire';

interface EquipmentFormProps {
  /** The equipment in the server's words. */
  known: readonly string[] | undefined;
  saves: ProfileSaves;
}

export function EquipmentForm({ known, saves }: EquipmentFormProps) {
  const [items, setItems] = useState<readonly EquipmentItem[]>(() =>
    known?.length ? equipmentFromApi(known) : GYM_EQUIPMENT,
  );
  return (
    <>
      <FormHint>Отметьте доступное оборудование для подбора упражнений в наборах.</FormHint>
      <PresetPills items={items} role="radio" onChange={setItems} />
      <EquipmentTiles items={items} onPress={id => setItems(toggled(items, id))} />
      <SaveAnswerButton
        saves={saves}
        onPress={() => saves.saveAnswers({ equipment: [...items] })}
      />
    </>
  );
}
