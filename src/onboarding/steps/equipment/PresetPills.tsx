import { StyleSheet, View } from 'react-native';

import { Chip } from '@/foundation/ui/Chip';
import type { EquipmentItem } from '@/records/workoutRecords';
import { equipmentPresets, matchingPreset } from '@/training-data/goals/questionnaire';

interface PresetPillsProps {
  items: readonly EquipmentItem[];
  role: 'button' | 'radio';
  onChange: (items: readonly EquipmentItem[]) => void;
}

/** The usual places to train, each with what is there. */
export function PresetPills({ items, role, onChange }: PresetPillsProps) {
  const chosen = matchingPreset(items);
  return (
    <View accessibilityRole={role === 'radio' ? 'radiogroup' : undefined} style={styles.pills}>
      {equipmentPresets.map(preset => (
        <Chip
          key={preset.id}
          label={preset.label}
          on={preset.id === chosen}
          role={role}
          ticked
          minHeight={44}
          onPress={() => onChange(preset.items)}
        />
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  pills: { marginBottom: 4, flexDirection: 'row', flexWrap: 'wrap', gap: 8 },
});
