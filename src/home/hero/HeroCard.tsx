import type { ReactNode } from 'react';
import { Pressable, type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';

import { fonts } from '@/foundation/theme/palettes';
import { useTheme } from '@/foundation/theme/useTheme';
import { HeroBackdrop } from '@/foundation/ui/HeroBackdrop';
import { Text } from '@/foundation/ui/Text';
import { useMeasured } from '@/foundation/useMeasured';

interface HeroCardProps {
  children: ReactNode;
  style?: StyleProp<ViewStyle>;
}

/** The frame of the home's main card, dark blue in both themes. */
export function HeroCard({ children, style }: HeroCardProps) {
  const { colors, lines, radius } = useTheme();
  const [size, onLayout] = useMeasured();
  const corner = { borderRadius: radius.xl };
  return (
    <View style={[corner, { boxShadow: `0px 14px 40px -18px ${colors.heroShadow}` }, style]}>
      <View
        onLayout={onLayout}
        style={[
          styles.card,
          corner,
          {
            backgroundColor: colors.hero,
            borderColor: colors.heroBorder,
            borderWidth: lines.card,
          },
        ]}
      >
        <HeroBackdrop {...size} />
        {children}
      </View>
    </View>
  );
}

/** The card's caption; its text comes in capitals. */
export function HeroTag({ children, color }: { children: ReactNode; color?: string }) {
  const { colors } = useTheme();
  return (
    <Text numberOfLines={1} style={[styles.tag, { color: color ?? colors.heroMuted }]}>
      {children}
    </Text>
  );
}

interface HeroButtonProps {
  label: string;
  onPress: () => void;
  disabled?: boolean;
  style?: StyleProp<ViewStyle>;
}

export function HeroButton({ label, onPress, disabled = false, style }: HeroButtonProps) {
  const { colors, radius } = useTheme();
  return (
    <Pressable
      accessibilityRole="button"
      aria-disabled={disabled}
      disabled={disabled}
      onPress={onPress}
      style={({ pressed }) => [
        styles.button,
        {
          backgroundColor: colors.heroButton,
          borderRadius: radius.pill,
          opacity: disabled ? 0.6 : pressed ? 0.85 : 1,
        },
        style,
      ]}
    >
      <Text numberOfLines={2} style={[styles.label, { color: colors.onHeroButton }]}>
        {label}
      </Text>
    </Pressable>
  );
}

export function HeroTextButton({ label, onPress }: { label: string; onPress: () => void }) {
  const { colors } = useTheme();
  return (
    <Pressable
      accessibilityRole="button"
      onPress={onPress}
      style={({ pressed }) => [styles.textButton, pressed && styles.pressed]}
    >
      <Text
        numberOfLines={1}
        adjustsFontSizeToFit
        style={[styles.textLabel, { color: colors.heroMuted }]}
      >
        {label}
      </Text>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  card: { padding: 20, gap: 14, overflow: 'hidden' },
  tag: { fontFamily: fonts.bold, fontSize: 12, lineHeight: 16, letterSpacing: 0.8 },
  button: {
    minHeight: 56,
    paddingHorizontal: 24,
    paddingVertical: 8,
    alignItems: 'center',
    justifyContent: 'center',
  },
  label: { fontFamily: fonts.heavy, fontSize: 17, lineHeight: 23, textAlign: 'center' },
  textButton: { minHeight: 44, alignItems: 'center', justifyContent: 'center' },
  textLabel: { fontFamily: fonts.bold, fontSize: 15, lineHeight: 21 },
  pressed: { opacity: 0.6 },
});
