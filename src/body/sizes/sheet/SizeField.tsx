import type { ReactNode, Ref } from 'react';
import { StyleSheet, type TextInputInstance, View } from 'react-native';

import { pointById } from '@/body/sizes/girthPoints';
import { labelWithUnit, previousText, storedText } from '@/body/sizes/sheet/fieldTexts';
import type { SheetField } from '@/body/sizes/sheet/knownFields';
import { typo } from '@/foundation/language/russian';
import { useLargeText } from '@/foundation/settings/useA11y';
import { face } from '@/foundation/theme/face';
import { fonts } from '@/foundation/theme/palettes';
import { useTheme } from '@/foundation/theme/useTheme';
import { Text } from '@/foundation/ui/Text';
import { TextField } from '@/foundation/ui/TextField';
import { tabular } from '@/foundation/ui/useWorkoutStyles';
import { useProgressStyles } from '@/workout-ui/progress/useProgressStyles';

interface SizeFieldProps {
  ref: Ref<TextInputInstance>;
  field: SheetField;
  /** Who writes this diary besides the coach. */
  owner: string;
  autoFocus: boolean;
  last: boolean;
  wrong: boolean;
  onText: (text: string) => void;
  /** Called when the keyboard's own key is pressed. */
  onNext: () => void;
  /** Between the words and the field. */
  picture?: ReactNode;
}

export function SizeField({
  ref,
  field,
  owner,
  autoFocus,
  last,
  wrong,
  onText,
  onNext,
  picture,
}: SizeFieldProps) {
  const { colors } = useTheme();
  const text = useProgressStyles();
  const large = useLargeText();
  const stored = storedText(field, owner);
  const how = field.slot && pointById.get(field.slot.point)?.how;
  return (
    <View style={[styles.field, !large && styles.inRow]}>
      <View style={!large && styles.words}>
        <Text style={[styles.label, { color: colors.text }]}>{labelWithUnit(field)}</Text>
        {how && <Text style={text.small}>{typo(how)}</Text>}
        {stored && (
          <Text style={[text.tiny, field.changed && { color: colors.text }]}>{stored}</Text>
        )}
        <Text style={text.tiny}>{previousText(field)}</Text>
      </View>
      {picture}
      <TextField
        ref={ref}
        autoFocus={autoFocus}
        selectTextOnFocus
        accessibilityLabel={field.label}
        wrong={wrong}
        keyboardType="decimal-pad"
        inputMode="decimal"
        returnKeyType={last ? 'done' : 'next'}
        submitBehavior={last ? 'blurAndSubmit' : 'submit'}
        value={field.text}
        onChangeText={onText}
        onSubmitEditing={onNext}
        style={[styles.input, tabular, !large && styles.narrow]}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  field: { paddingVertical: 6, gap: 8 },
  inRow: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  words: { flex: 1, minWidth: 0 },
  label: face('bold', 15),
  input: { fontFamily: fonts.heavy, fontSize: 20, textAlign: 'right' },
  narrow: { width: 108 },
});
