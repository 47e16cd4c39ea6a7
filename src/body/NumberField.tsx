import type { ComponentProps } from 'react';
import { StyleSheet } from 'react-native';

import { fonts } from '@/foundation/theme/palettes';
import { TextField } from '@/foundation/ui/TextField';
import { tabular } from '@/foundation/ui/useWorkoutStyles';

interface NumberFieldProps extends ComponentProps<typeof TextField> {
  /** Called when the keyboard's own key is pressed. */
  onNext: () => void;
  last: boolean;
}

export function NumberField({ onNext, last, style, ...input }: NumberFieldProps) {
  return (
    <TextField
      selectTextOnFocus
      keyboardType="decimal-pad"
      inputMode="decimal"
      returnKeyType={last ? 'done' : 'next'}
      submitBehavior={last ? 'blurAndSubmit' : 'submit'}
      onSubmitEditing={onNext}
      {...input}
      style={[styles.field, tabular, style]}
    />
  );
}

const styles = StyleSheet.create({
  field: { fontFamily: fonts.heavy, fontSize: 18, textAlign: 'right' },
});
