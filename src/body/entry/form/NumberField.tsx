import type { Ref } from 'react';
import { type StyleProp, StyleSheet, type TextInputInstance, type TextStyle } from 'react-native';

import { fonts } from '@/foundation/theme/palettes';
import { TextField } from '@/foundation/ui/TextField';
import { tabular } from '@/foundation/ui/useWorkoutStyles';

interface NumberFieldProps {
  ref: Ref<TextInputInstance>;
  label: string;
  value: string;
  onText: (text: string) => void;
  /** Called when the keyboard's own key is pressed. */
  onNext: () => void;
  last: boolean;
  style?: StyleProp<TextStyle>;
}

export function NumberField({ ref, label, value, onText, onNext, last, style }: NumberFieldProps) {
  return (
    <TextField
      ref={ref}
      selectTextOnFocus
      accessibilityLabel={label}
      placeholder="—"
      keyboardType="decimal-pad"
      inputMode="decimal"
      returnKeyType={last ? 'done' : 'next'}
      submitBehavior={last ? 'blurAndSubmit' : 'submit'}
      value={value}
      onChangeText={onText}
      onSubmitEditing={onNext}
      style={[styles.field, tabular, style]}
    />
  );
}

const styles = StyleSheet.create({
  field: { fontFamily: fonts.heavy, fontSize: 18, textAlign: 'right' },
});
