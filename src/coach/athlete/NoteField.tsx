import { useState } from 'react';
import { StyleSheet, type TextStyle } from 'react-native';

import { face } from '@/foundation/theme/face';
import { radius } from '@/foundation/theme/palettes';
import { useTheme } from '@/foundation/theme/useTheme';
import { TextInput, type TextInputProps } from '@/foundation/ui/TextInput';

/** For a few sentences of the coach. */
export function NoteField(props: Omit<TextInputProps, 'multiline' | 'style'>) {
  const { colors, lines } = useTheme();
  const [focused, setFocused] = useState(false);
  return (
    <TextInput
      {...props}
      multiline
      onFocus={() => setFocused(true)}
      onBlur={() => setFocused(false)}
      style={[
        styles.field,
        GROWS,
        {
          color: colors.text,
          backgroundColor: colors.panelSoft,
          borderWidth: lines.field,
          borderColor: focused ? colors.now : colors.border,
        },
      ]}
    />
  );
}

/** On the phone a field grows with its text by itself; the browser has to be told. */
const GROWS = { fieldSizing: 'content' } as TextStyle;

const styles = StyleSheet.create({
  field: {
    minHeight: 88,
    paddingHorizontal: 14,
    paddingVertical: 12,
    borderRadius: radius.md,
    textAlignVertical: 'top',
    fontFamily: face('regular', 15).fontFamily,
    fontSize: 15,
  },
});
