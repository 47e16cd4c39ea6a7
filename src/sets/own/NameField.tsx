import { StyleSheet, View } from 'react-native';

import { face } from '@/foundation/theme/face';
import { fonts } from '@/foundation/theme/palettes';
import { useTheme } from '@/foundation/theme/useTheme';
import { Text } from '@/foundation/ui/Text';
import { TextInput } from '@/foundation/ui/TextInput';
import { MAX_TEMPLATE_NAME } from '@/sets/templateNames';

interface NameFieldProps {
  value: string;
  onChange: (name: string) => void;
  onSubmit: () => void;
}

export function NameField({ value, onChange, onSubmit }: NameFieldProps) {
  const { colors, lines, radius } = useTheme();
  return (
    <View style={styles.field}>
      <Text aria-hidden style={[styles.label, { color: colors.muted }]}>
        Название
      </Text>
      <TextInput
        accessibilityLabel="Название набора"
        value={value}
        maxLength={MAX_TEMPLATE_NAME}
        returnKeyType="done"
        onChangeText={onChange}
        onSubmitEditing={onSubmit}
        style={[
          styles.input,
          {
            color: colors.text,
            backgroundColor: colors.panelSoft,
            borderColor: colors.controlBorder,
            borderWidth: lines.field,
            borderRadius: radius.md,
          },
        ]}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  field: { gap: 6 },
  label: face('semibold', 13),
  input: { minHeight: 52, paddingHorizontal: 14, fontFamily: fonts.semibold, fontSize: 16 },
});
