import type { Ref } from 'react';
import { type StyleProp, StyleSheet, type TextInputInstance, type TextStyle } from 'react-native';

import { useTouchSize } from '@/foundation/settings/useA11y';
import { fonts } from '@/foundation/theme/palettes';
import { useTheme } from '@/foundation/theme/useTheme';
import { TextInput } from '@/foundation/ui/TextInput';
import { tabular } from '@/foundation/ui/useWorkoutStyles';

interface NumberFieldProps {
  ref: Ref<TextInputInstance>;
  label: string;
  value: string;
  onText: (text: string) => void;
  /** The keyboard's own key. */
  onNext: () => void;
  last: boolean;
  style?: StyleProp<TextStyle>;
}

export function NumberField({ ref, label, value, onText, onNext, last, style }: NumberFieldProps) {
  const { colors, contrast, lines, radius } = useTheme();
  return (
    <TextInput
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
      style={[
        styles.field,
        tabular,
        {
          minHeight: useTouchSize(48),
          color: colors.text,
          borderRadius: radius.md,
          borderWidth: lines.field,
          borderColor: contrast === 'high' ? colors.controlBorder : colors.border,
        },
        style,
      ]}
    />
  );
}

const styles = StyleSheet.create({
  field: {
    paddingHorizontal: 12,
    fontFamily: fonts.heavy,
    fontSize: 18,
    textAlign: 'right',
  },
});
