import { StyleSheet } from 'react-native';

import { fonts } from '@/foundation/theme/palettes';
import { TextField } from '@/foundation/ui/TextField';
import { tabular } from '@/foundation/ui/useWorkoutStyles';

interface LoadFieldProps {
  label: string;
  isDecimal: boolean;
  value: string;
  onChange: (text: string) => void;
}

export function LoadField({ label, isDecimal, value, onChange }: LoadFieldProps) {
  return (
    <TextField
      accessibilityLabel={label}
      value={value}
      onChangeText={onChange}
      keyboardType={isDecimal ? 'decimal-pad' : 'number-pad'}
      placeholder="—"
      selectTextOnFocus
      style={[styles.field, tabular]}
    />
  );
}

const styles = StyleSheet.create({
  field: { paddingHorizontal: 8, fontFamily: fonts.bold, textAlign: 'center' },
});
