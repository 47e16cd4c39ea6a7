import { StyleSheet, View } from 'react-native';

import { Chip } from '@/foundation/ui/Chip';
import { Overline } from '@/foundation/ui/Overline';

interface RadioChipsProps<Id extends string> {
  label: string;
  options: readonly { id: Id; label: string }[];
  value: Id | null;
  onChange: (id: Id) => void;
}

/** One choice of many, over as many lines as they need. */
export function RadioChips<Id extends string>({
  label,
  options,
  value,
  onChange,
}: RadioChipsProps<Id>) {
  return (
    <View style={styles.group}>
      <Overline>{label}</Overline>
      <View accessibilityRole="radiogroup" accessibilityLabel={label} style={styles.chips}>
        {options.map(option => (
          <Chip
            key={option.id}
            label={option.label}
            on={option.id === value}
            onPress={() => onChange(option.id)}
          />
        ))}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  group: { gap: 8, paddingTop: 6 },
  chips: { flexDirection: 'row', flexWrap: 'wrap', gap: 6 },
});
