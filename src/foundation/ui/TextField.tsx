import { useState } from 'react';
import { StyleSheet, type TextStyle, View } from 'react-native';

import { useTouchSize } from '@/foundation/settings/useA11y';
import { face } from '@/foundation/theme/face';
import { fonts } from '@/foundation/theme/palettes';
import { useTheme } from '@/foundation/theme/useTheme';
import { useIsInSheet } from '@/foundation/ui/sheet/useIsInSheet';
import { Text } from '@/foundation/ui/Text';
import { TextInput, type TextInputProps } from '@/foundation/ui/TextInput';

type FocusEvents = Pick<TextInputProps, 'onFocus' | 'onBlur'>;

interface FieldState extends FocusEvents {
  /** What is typed can't be taken. */
  wrong: boolean;
}

/** The look of the box around what is typed, also of one that holds more; it follows the input's `focus`. */
export function useFieldBox({ wrong, onFocus, onBlur }: FieldState) {
  const { colors, lines, radius } = useTheme();
  const [focused, setFocused] = useState(false);
  const box = {
    backgroundColor: useIsInSheet() ? colors.panelSoft : colors.panel,
    borderColor: wrong ? colors.worse : focused ? colors.now : colors.border,
    borderWidth: lines.field,
    borderRadius: radius.md,
  };
  const focus: FocusEvents = {
    onFocus(event) {
      setFocused(true);
      onFocus?.(event);
    },
    onBlur(event) {
      setFocused(false);
      onBlur?.(event);
    },
  };
  return { box, focus };
}

interface TextFieldProps extends TextInputProps {
  /** Stands above the box; the screen reader says the accessibility label instead. */
  caption?: string;
  wrong?: boolean;
}

/** A text input in a box; `style` is the input's. */
export function TextField({
  caption,
  wrong = false,
  multiline = false,
  onFocus,
  onBlur,
  style,
  ...input
}: TextFieldProps) {
  const { colors, ink } = useTheme();
  const { box, focus } = useFieldBox({ wrong, onFocus, onBlur });
  const minHeight = useTouchSize(multiline ? 88 : 52);
  const field = (
    <TextInput
      {...input}
      {...focus}
      multiline={multiline}
      aria-invalid={wrong}
      style={[
        styles.text,
        multiline && styles.lines,
        box,
        { minHeight, color: colors.text },
        style,
      ]}
    />
  );
  if (!caption) return field;
  return (
    <View style={styles.captioned}>
      <Text aria-hidden style={[styles.caption, ink.muted]}>
        {caption}
      </Text>
      {field}
    </View>
  );
}

/** On the phone a field grows with its text by itself; the browser has to be told. */
const GROWS = { fieldSizing: 'content' } as TextStyle;

/**
 * For a field right above its button: where a browser scrolls to the field over its keyboard, the
 * button comes into sight too, which grows with the letters.
 */
export const SCROLL_MARGIN_STYLE = { scrollMarginBottom: '4.5em' } as object;

const styles = StyleSheet.create({
  captioned: { gap: 6 },
  caption: face('semibold', 13),
  text: { minWidth: 0, paddingHorizontal: 14, fontFamily: fonts.semibold, fontSize: 16 },
  lines: {
    ...GROWS,
    paddingVertical: 12,
    textAlignVertical: 'top',
    fontFamily: fonts.regular,
  },
});
