/*
 * Shows the error and the buttons at the end of the sheet. Without doubtful values there is a
 * single save button, which calls `onSave(false)`. Otherwise the first such value is shown as a
 * question, and confirming it calls `onSave(true)`; the parent then decides which values remain in
 * `jumps`.
 */
import { StyleSheet, View } from 'react-native';

import type { FieldMessage } from '@/body/sizes/sheet/checkFields';
import { typo } from '@/foundation/language/russian';
import { face } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { Button } from '@/foundation/ui/Button';
import { ButtonPair } from '@/foundation/ui/ButtonPair';
import { ErrorText } from '@/foundation/ui/ErrorText';
import { Text } from '@/foundation/ui/Text';

interface SheetFooterProps {
  error: string;
  /** Values that may be slips; they are confirmed one by one. */
  jumps: readonly FieldMessage[];
  saveLabel: string;
  /** `sure`: the user has confirmed the first of these values. */
  onSave: (sure: boolean) => void;
  /**
   * Called when the user wants to change the questioned value instead of confirming it.
   */
  onCorrect: () => void;
}

export function SheetFooter({ error, jumps, saveLabel, onSave, onCorrect }: SheetFooterProps) {
  const { ink } = useTheme();
  // An empty list leaves `first` undefined, which selects the plain save button below.
  const [first, ...others] = jumps;
  // Counts only the values after the first: three jumps give ' и ещё 2', and a single one adds
  // nothing.
  const more = others.length > 0 ? ` и ещё ${others.length}` : '';
  return (
    <View style={styles.footer}>
      <ErrorText>{error}</ErrorText>
      {first ? (
        <>
          <Text accessibilityRole="alert" style={[styles.message, ink.text]}>
            {typo(`${first.text}${more}. Так и записать?`)}
          </Text>
          <ButtonPair>
            <Button label="Исправить" kind="outlined" onPress={onCorrect} />
            <Button label="Записать" onPress={() => onSave(true)} />
          </ButtonPair>
        </>
      ) : (
        <Button label={saveLabel} size="large" onPress={() => onSave(false)} />
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  footer: { gap: 10 },
  message: face('semibold', 14),
});
