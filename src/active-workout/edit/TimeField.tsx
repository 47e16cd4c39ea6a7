/*
 * A labelled text input for a time, fully controlled by its parent: typed text goes out through
 * onChange unchecked and comes back as value. The visible label is hidden from screen readers
 * because the input carries the same words.
 */
import { type KeyboardTypeOptions, StyleSheet, View } from 'react-native';

import { face } from '@/foundation/theme/face';
import { fonts } from '@/foundation/theme/palettes';
import { useTheme } from '@/foundation/theme/useTheme';
import { Text } from '@/foundation/ui/Text';
import { TextField } from '@/foundation/ui/TextField';
import { tabular } from '@/foundation/ui/useWorkoutStyles';

interface TimeFieldProps {
  label: string;
  value: string;
  onChange: (text: string) => void;
  onSubmit?: () => void;
  placeholder?: string;
  keyboard?: KeyboardTypeOptions;
  maxLength?: number;
}

/**
 * The defaults suit a clock time: five characters hold "18:30", and the keyboard offers the colon.
 * A caller that asks for number-pad also gets the numeric input mode; any other keyboard leaves
 * that mode unset.
 */
export function TimeField({
  label,
  value,
  onChange,
  onSubmit,
  placeholder = 'ЧЧ:ММ',
  keyboard = 'numbers-and-punctuation',
  maxLength = 5,
}: TimeFieldProps) {
  const { ink } = useTheme();
  return (
    <View style={styles.field}>
      <Text aria-hidden style={[styles.label, ink.faint]}>
        {label}
      </Text>
      <TextField
        selectTextOnFocus
        accessibilityLabel={label}
        value={value}
        placeholder={placeholder}
        keyboardType={keyboard}
        inputMode={keyboard === 'number-pad' ? 'numeric' : undefined}
        maxLength={maxLength}
        onChangeText={onChange}
        onSubmitEditing={onSubmit}
        style={[styles.input, tabular]}
      />
    </View>
  );
}

/**
 * Fields side by side share the width equally, but the minimum of 130 keeps one from being
 * squeezed.
 */
const styles = StyleSheet.create({
  field: { flex: 1, minWidth: 130, gap: 6 },
  label: face('regular', 12),
  input: { fontFamily: fonts.bold, fontSize: 18, textAlign: 'center' },
});
