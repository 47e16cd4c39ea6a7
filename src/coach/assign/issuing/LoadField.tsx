import { useState } from 'react';
import { StyleSheet } from 'react-native';

import { face } from '@/foundation/theme/face';
import { radius } from '@/foundation/theme/palettes';
import { useTheme } from '@/foundation/theme/useTheme';
import { TextInput } from '@/foundation/ui/TextInput';

interface LoadFieldProps {
  label: string;
  isDecimal: boolean;
  value: string;
  onChange: (text: string) => void;
}

export function LoadField({ label, isDecimal, value, onChange }: LoadFieldProps) {
  const { colors, lines } = useTheme();
  const [focused, setFocused] = useState(false);
  return (
    <TextInput
      accessibilityLabel={label}
      value={value}
      onChangeText={onChange}
      keyboardType={isDecimal ? 'decimal-pad' : 'number-pad'}
      placeholder="—"
      selectTextOnFocus
      onFocus={() => setFocused(true)}
      onBlur={() => setFocused(false)}
      style={[
        styles.field,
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

const styles = StyleSheet.create({
  field: {
    minHeight: 48,
    paddingHorizontal: 8,
    borderRadius: radius.md,
    textAlign: 'center',
    fontVariant: ['tabular-nums'],
    fontFamily: face('bold', 16).fontFamily,
    fontSize: 16,
  },
});
