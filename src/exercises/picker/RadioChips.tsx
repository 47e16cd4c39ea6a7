import { StyleSheet, View } from 'react-native';

import { fonts } from '@/foundation/palettes';
import { Chip } from '@/foundation/ui/Chip';
import { Text } from '@/foundation/ui/Text';
import { useTheme } from '@/foundation/useTheme';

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
  const { colors } = useTheme();
  return (
    <View style={styles.group}>
      <Text style={[styles.overline, { color: colors.muted }]}>{label}</Text>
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
  overline: {
    fontFamily: fonts.bold,
    fontSize: 12,
    lineHeight: 16,
    letterSpacing: 0.6,
    textTransform: 'uppercase',
  },
  chips: { flexDirection: 'row', flexWrap: 'wrap', gap: 6 },
});
