import type { ReactNode } from 'react';
import { Pressable, type StyleProp, StyleSheet, type ViewStyle } from 'react-native';

import { useTouchSize } from '@/foundation/settings/useA11y';
import { fonts, radius } from '@/foundation/theme/palettes';
import { useTheme } from '@/foundation/theme/useTheme';
import { Text } from '@/foundation/ui/Text';

interface ActionButtonProps {
  label: string;
  icon: ReactNode;
  onPress: () => void;
  height: number;
  /** In the colour of the page's main action. */
  filled?: boolean;
  hint?: string;
  style?: StyleProp<ViewStyle>;
}

export function ActionButton({
  label,
  icon,
  onPress,
  height,
  filled = false,
  hint,
  style,
}: ActionButtonProps) {
  const { colors, lines } = useTheme();
  const minHeight = useTouchSize(height);
  const look = filled
    ? { backgroundColor: colors.primaryButton }
    : { borderColor: colors.controlBorder, borderWidth: lines.card };
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityHint={hint}
      onPress={onPress}
      style={({ pressed }) => [
        styles.button,
        look,
        { minHeight },
        pressed && styles.pressed,
        style,
      ]}
    >
      {icon}
      <Text
        numberOfLines={1}
        adjustsFontSizeToFit
        minimumFontScale={0.6}
        style={[styles.label, { color: filled ? colors.onPrimaryButton : colors.text }]}
      >
        {label}
      </Text>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  button: {
    paddingHorizontal: 16,
    paddingVertical: 6,
    borderRadius: radius.pill,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 8,
  },
  label: { flexShrink: 1, fontFamily: fonts.bold, fontSize: 15, lineHeight: 20 },
  pressed: { opacity: 0.7 },
});
