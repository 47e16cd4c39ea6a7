import type { ReactNode } from 'react';
import { StyleSheet, type TextInputProps, View } from 'react-native';

import { face } from '@/foundation/theme/face';
import { fonts, radius } from '@/foundation/theme/palettes';
import { useTheme } from '@/foundation/theme/useTheme';
import { Button } from '@/foundation/ui/Button';
import { Text } from '@/foundation/ui/Text';
import { TextInput } from '@/foundation/ui/TextInput';

interface OneLineFormProps extends Omit<TextInputProps, 'style' | 'onSubmitEditing'> {
  label: string;
  value: string;
  error: string;
  /** The button's text. */
  action: string;
  busy: boolean;
  onSubmit: () => void;
  /** Stands above the field. */
  children?: ReactNode;
}

/** One field, what was wrong with it, and the button that sends it. */
export function OneLineForm({
  label,
  value,
  error,
  action,
  busy,
  onSubmit,
  children,
  ...input
}: OneLineFormProps) {
  const { colors } = useTheme();
  return (
    <View style={styles.form}>
      {children}
      <TextInput
        {...input}
        accessibilityLabel={label}
        placeholder={label}
        returnKeyType="done"
        value={value}
        onSubmitEditing={onSubmit}
        style={[
          styles.input,
          {
            color: colors.text,
            backgroundColor: colors.panelSoft,
            borderColor: error ? colors.danger : colors.border,
          },
        ]}
      />
      {error !== '' && (
        <Text accessibilityLiveRegion="polite" style={[styles.error, { color: colors.danger }]}>
          {error}
        </Text>
      )}
      <Button label={action} busy={busy} disabled={!busy && !value.trim()} onPress={onSubmit} />
    </View>
  );
}

const styles = StyleSheet.create({
  form: { gap: 12 },
  input: {
    minHeight: 52,
    paddingHorizontal: 16,
    borderWidth: 1.5,
    borderRadius: radius.md,
    fontFamily: fonts.semibold,
    fontSize: 16,
  },
  error: face('semibold', 14),
});
