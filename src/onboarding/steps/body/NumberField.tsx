import { StyleSheet, View } from 'react-native';

import { useTextScale } from '@/foundation/settings/useA11y';
import { face } from '@/foundation/theme/face';
import { fonts, radius } from '@/foundation/theme/palettes';
import { useTheme } from '@/foundation/theme/useTheme';
import { Text } from '@/foundation/ui/Text';
import { TextInput } from '@/foundation/ui/TextInput';
import { tabular } from '@/foundation/ui/useWorkoutStyles';

interface NumberFieldProps {
  label: string;
  unit: string;
  value: string;
  onChange: (text: string) => void;
}

export function NumberField({ label, unit, value, onChange }: NumberFieldProps) {
  const { colors, ink } = useTheme();
  // Two of them share a line as long as their figures fit.
  const minWidth = 130 * useTextScale();
  return (
    <View style={[styles.box, { minWidth, backgroundColor: colors.panel }]}>
      <Text style={[styles.label, ink.faint]}>{label}</Text>
      <View style={styles.line}>
        <TextInput
          accessibilityLabel={`${label}, ${unit}`}
          placeholder="—"
          keyboardType="decimal-pad"
          inputMode="decimal"
          maxLength={5}
          value={value}
          onChangeText={onChange}
          style={[styles.input, tabular, { color: colors.text, borderColor: colors.text }]}
        />
        <Text style={[styles.unit, ink.muted]}>{unit}</Text>
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  box: { flexGrow: 1, flexBasis: 0, padding: 16, borderRadius: radius.lg, gap: 4 },
  label: face('semibold', 14),
  line: { flexDirection: 'row', alignItems: 'baseline', gap: 8 },
  input: {
    flex: 1,
    minWidth: 0,
    minHeight: 48,
    paddingVertical: 4,
    paddingHorizontal: 0,
    borderBottomWidth: 2,
    outlineWidth: 0,
    fontFamily: fonts.heavy,
    fontSize: 24,
  },
  unit: face('semibold', 16),
});
