import { StyleSheet, View } from 'react-native';

import { Chip } from '@/foundation/ui/Chip';
import type { Tissue } from '@/records/accountRecords';

const TISSUES = [
  { id: 'muscle', label: 'Мышцы' },
  { id: 'fat', label: 'Жир' },
] as const;

interface TissueTabsProps {
  value: Tissue;
  onChange: (tissue: Tissue) => void;
}

export function TissueTabs({ value, onChange }: TissueTabsProps) {
  return (
    <View accessibilityRole="tablist" accessibilityLabel="Ткань" style={styles.tabs}>
      {TISSUES.map(({ id, label }) => (
        <Chip key={id} role="tab" label={label} on={id === value} onPress={() => onChange(id)} />
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  tabs: { flexDirection: 'row', justifyContent: 'center', gap: 8 },
});
