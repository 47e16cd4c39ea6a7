import type { ReactNode } from 'react';
import { StyleSheet, type TextInputProps, View } from 'react-native';

import { Button } from '@/foundation/ui/Button';
import { ErrorText } from '@/foundation/ui/ErrorText';
import { SCROLL_MARGIN_STYLE, TextField } from '@/foundation/ui/TextField';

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
  return (
    <View style={styles.form}>
      {children}
      <TextField
        {...input}
        autoFocus
        accessibilityLabel={label}
        placeholder={label}
        returnKeyType="done"
        value={value}
        onSubmitEditing={onSubmit}
        wrong={error !== ''}
        style={SCROLL_MARGIN_STYLE}
      />
      <ErrorText>{error}</ErrorText>
      <Button label={action} busy={busy} disabled={!busy && !value.trim()} onPress={onSubmit} />
    </View>
  );
}

const styles = StyleSheet.create({
  form: { gap: 12 },
});
