import { ActivityIndicator, Pressable, StyleSheet } from 'react-native';

import { fonts, radius } from '@/foundation/theme/palettes';
import { useTheme } from '@/foundation/theme/useTheme';
import { Text } from '@/foundation/ui/Text';

interface PanelButtonProps {
  label: string;
  onPress: () => void;
  outlined?: boolean;
  busy?: boolean;
  disabled?: boolean;
}

/** A button inside a panel; two of them share a row in equal parts. */
export function PanelButton({ label, onPress, outlined, busy, disabled }: PanelButtonProps) {
  const { colors } = useTheme();
  const ink = outlined ? colors.text : colors.onPrimaryButton;
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={label}
      aria-busy={busy}
      disabled={busy || disabled}
      onPress={onPress}
      style={({ pressed }) => [
        styles.button,
        outlined
          ? { borderWidth: 1, borderColor: colors.controlBorder }
          : { backgroundColor: colors.primaryButton },
        (pressed || busy) && styles.dimmed,
        disabled && styles.disabled,
      ]}
    >
      {busy ? (
        <ActivityIndicator color={ink} />
      ) : (
        <Text style={[styles.label, { color: ink }]}>{label}</Text>
      )}
    </Pressable>
  );
}

const styles = StyleSheet.create({
  button: {
    minHeight: 48,
    flexGrow: 1,
    flexBasis: 0,
    paddingHorizontal: 12,
    paddingVertical: 8,
    borderRadius: radius.pill,
    alignItems: 'center',
    justifyContent: 'center',
  },
  dimmed: { opacity: 0.7 },
  disabled: { opacity: 0.5 },
  label: { fontFamily: fonts.bold, fontSize: 15, lineHeight: 21, textAlign: 'center' },
});
