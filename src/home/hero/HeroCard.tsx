import type { ReactNode } from 'react';
import { type StyleProp, StyleSheet, type ViewStyle } from 'react-native';

import { useLargeText, useTextScale } from '@/foundation/settings/useA11y';
import { useTheme } from '@/foundation/theme/useTheme';
import { Button, type ButtonProps } from '@/foundation/ui/Button';
import { HeroFrame } from '@/foundation/ui/HeroFrame';
import { Overline } from '@/foundation/ui/Overline';
import { useIsCrowded } from '@/foundation/useIsCrowded';

interface HeroCardProps {
  children: ReactNode;
  style?: StyleProp<ViewStyle>;
}

/** The frame of the home's main card. */
export function HeroCard(props: HeroCardProps) {
  const large = useLargeText();
  const crowded = useIsCrowded();
  const cardStyle = large ? styles.largeCard : crowded ? styles.crowdedCard : styles.card;
  return <HeroFrame {...props} cardStyle={cardStyle} />;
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

type HeroButtonProps = Pick<ButtonProps, 'label' | 'onPress' | 'disabled' | 'style'>;

export function HeroButton({ disabled = false, style, ...rest }: HeroButtonProps) {
  return (
    <Button
      {...rest}
      kind="hero"
      size="large"
      lines={2}
      disabled={disabled}
      style={[disabled && styles.dimmed, style]}
    />
  );
}

export function HeroTextButton(props: { label: string; onPress: () => void }) {
  const { colors } = useTheme();
  // The half of a small tablet needs two lines; enlarged words stay on one, so that "Начать" keeps in
  // sight.
  const lines = useTextScale() > 1 ? 1 : 2;
  return <Button {...props} kind="quiet" size="small" lines={lines} ink={colors.heroMuted} />;
}

const styles = StyleSheet.create({
  card: { padding: 20, gap: 14 },
  // With less padding, because large letters need the room.
  largeCard: { padding: 16, gap: 10 },
  crowdedCard: { padding: 16, gap: 14 },
  tag: { letterSpacing: 0.8 },
  dimmed: { opacity: 0.6 },
});
