import { ScrollView, type StyleProp, StyleSheet, type ViewStyle } from 'react-native';

import { Chip } from '@/foundation/ui/Chip';

interface ChoiceChipsProps<Id extends string> {
  chips: readonly { id: Id; label: string }[];
  value: Id;
  onChange: (id: Id) => void;
  /** What the screen reader calls the row. */
  label: string;
  /** The page's margin, where the row scrolls up to the edge of the page. */
  inset?: number;
  style?: StyleProp<ViewStyle>;
}

export function ChoiceChips<Id extends string>({
  chips,
  value,
  onChange,
  label,
  inset = 0,
  style,
}: ChoiceChipsProps<Id>) {
  return (
    <ScrollView
      horizontal
      showsHorizontalScrollIndicator={false}
      keyboardShouldPersistTaps="handled"
      accessibilityRole="radiogroup"
      accessibilityLabel={label}
      style={[styles.chips, { marginHorizontal: -inset }, style]}
      contentContainerStyle={[styles.chipRow, { paddingHorizontal: inset }]}
    >
      {chips.map(({ id, label: name }) => (
        <Chip key={id} label={name} on={id === value} onPress={() => onChange(id)} />
      ))}
    </ScrollView>
  );
}

const styles = StyleSheet.create({
  // The room around the chips belongs to their touch areas.
  chips: { flexGrow: 0 },
  chipRow: { gap: 8, paddingVertical: 4 },
});
