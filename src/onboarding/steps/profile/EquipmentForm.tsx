import { useState } from 'react';

import { toggled } from '@/foundation/toggled';
import { MainButton } from '@/foundation/ui/MainButton';
import { Option } from '@/foundation/ui/Option';
import { GYM } from '@/onboarding/steps/equipment/chosenEquipment';
import { PresetPills } from '@/onboarding/steps/equipment/PresetPills';
import { FormError, FormHint } from '@/onboarding/steps/profile/FormText';
import type { ProfileSaves } from '@/onboarding/steps/profile/useProfileSaves';
import type { EquipmentItem } from '@/records/workoutRecords';
import { equipmentFromApi, equipmentItems } from '@/training-data/goals/questionnaire';

interface EquipmentFormProps {
  /** The server's words. */
  known: readonly string[] | undefined;
  saves: ProfileSaves;
}

export function EquipmentForm({ known, saves }: EquipmentFormProps) {
  const [items, setItems] = useState<readonly EquipmentItem[]>(() =>
    known?.length ? equipmentFromApi(known) : GYM,
  );
  return (
    <>
      <FormHint>Отметьте доступное оборудование для подбора упражнений в наборах.</FormHint>
      <PresetPills items={items} role="radio" onChange={setItems} />
      {equipmentItems.map(({ id, label }) => (
        <Option
          key={id}
          multiple
          title={label}
          on={items.includes(id)}
          onPress={() => setItems(toggled(items, id))}
        />
      ))}
      <FormError text={saves.error} />
      <MainButton
        label="Сохранить"
        busy={saves.busy}
        onPress={() => saves.saveAnswers({ equipment: [...items] })}
      />
    </>
  );
}
