import type { ReactNode } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';

import { useTheme } from '@/foundation/theme/useTheme';
import { Button } from '@/foundation/ui/Button';
import { HeroBackdrop } from '@/foundation/ui/HeroBackdrop';
import { Overline } from '@/foundation/ui/Overline';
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
    <Overline
      adjustsFontSizeToFit
      minimumFontScale={0.7}
      style={[styles.tag, { color: color ?? colors.heroMuted }]}
    >
      {children}
    </Overline>
  );
}

interface HeroButtonProps {
  label: string;
  onPress: () => void;
  disabled?: boolean;
  style?: StyleProp<ViewStyle>;
}

export function HeroButton({ disabled = false, style, ...rest }: HeroButtonProps) {
  const { colors } = useTheme();
  return (
    <Button
      {...rest}
      size="large"
      lines={2}
      fill={colors.heroButton}
      ink={colors.onHeroButton}
      disabled={disabled}
      style={[disabled && styles.dimmed, style]}
    />
  );
}

export function HeroTextButton(props: { label: string; onPress: () => void }) {
  const { colors } = useTheme();
  return <Button {...props} kind="quiet" size="small" lines={1} ink={colors.heroMuted} />;
}

const styles = StyleSheet.create({
  card: { padding: 20, gap: 14, overflow: 'hidden' },
  tag: { letterSpacing: 0.8 },
  dimmed: { opacity: 0.6 },
});
