import { Pressable, StyleSheet, View } from 'react-native';

import { fonts } from '@/foundation/palettes';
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
        {options.map(option => {
          const chosen = option.id === value;
          return (
            <Pressable
              key={option.id}
              accessibilityRole="radio"
              accessibilityLabel={option.label}
              aria-checked={chosen}
              hitSlop={{ top: 4, bottom: 4 }}
              onPress={() => onChange(option.id)}
              style={({ pressed }) => [
                styles.chip,
                chosen
                  ? { backgroundColor: colors.panelSoft, borderColor: colors.text }
                  : { borderColor: colors.border },
                pressed && styles.pressed,
              ]}
            >
              <Text
                numberOfLines={1}
                style={[styles.chipLabel, { color: chosen ? colors.text : colors.muted }]}
              >
                {option.label}
              </Text>
            </Pressable>
          );
        })}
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
  chip: {
    minHeight: 36,
    maxWidth: '100%',
    paddingHorizontal: 14,
    borderWidth: 1.5,
    borderRadius: 999,
    justifyContent: 'center',
  },
  chipLabel: { fontFamily: fonts.bold, fontSize: 14, lineHeight: 20 },
  pressed: { opacity: 0.7 },
});
