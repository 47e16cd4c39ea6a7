/*
 * Draws one line of the sheet: the words about a measurement, an optional picture and the number
 * input. The words combine the label with its unit, the way to measure, a note about the stored
 * value and the previous value.
 */
import type { ComponentProps, ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { NumberField } from '@/body/NumberField';
import { pointById } from '@/body/sizes/girthPoints';
import {
  labelWithUnit,
  previousText,
  type SheetField,
  storedValueNote,
} from '@/body/sizes/sheet/fieldsForDay';
import { typo } from '@/foundation/language/russian';
import { useLargeText } from '@/foundation/settings/useA11y';
import { face, inRow } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { Text } from '@/foundation/ui/Text';
import { useProgressStyles } from '@/workout-ui/progress/useProgressStyles';

/**
 * `style` is left out because the look of the input is decided here. The remaining input props are
 * passed through, but label and value are set after them and always come from `field`.
 */
interface SizeFieldProps extends Omit<ComponentProps<typeof NumberField>, 'style'> {
  field: SheetField;
  /** Who writes this diary besides the coach. */
  owner: string;
  /** Between the words and the field. */
  picture?: ReactNode;
}

export function SizeField({ field, owner, picture, ...input }: SizeFieldProps) {
  const { ink } = useTheme();
  const text = useProgressStyles();
  const large = useLargeText();
  // Without a note no line is drawn. When the field was changed, the note takes the stronger text
  // colour.
  const stored = storedValueNote(field, owner);
  // The weight has no slot, so it gets no instruction for the tape.
  const how = field.slot && pointById.get(field.slot.point)?.how;
  // With large text the row, the flexible words and the narrow input are all dropped, so the parts
  // stand under each other.
  return (
    <View style={[styles.field, !large && styles.inRow]}>
      <View style={!large && styles.words}>
        <Text style={[styles.label, ink.text]}>{labelWithUnit(field)}</Text>
        {how && <Text style={text.small}>{typo(how)}</Text>}
        {stored && <Text style={[text.tiny, field.changed && ink.text]}>{stored}</Text>}
        <Text style={text.tiny}>{previousText(field)}</Text>
      </View>
      {picture}
      <NumberField
        {...input}
        accessibilityLabel={field.label}
        value={field.text}
        style={[styles.input, !large && styles.narrow]}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  field: { paddingVertical: 6, gap: 8 },
  inRow: { ...inRow, gap: 12 },
  words: { flex: 1, minWidth: 0 },
  label: face('bold', 15),
  input: { fontSize: 20 },
  narrow: { width: 108 },
});
