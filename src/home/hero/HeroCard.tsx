import type { ReactNode } from 'react';
import { type StyleProp, StyleSheet, type ViewStyle } from 'react-native';

import { useLargeText } from '@/foundation/settings/useA11y';
import { useTheme } from '@/foundation/theme/useTheme';
import { Button } from '@/foundation/ui/Button';
import { HeroFrame } from '@/foundation/ui/HeroFrame';
import { Overline } from '@/foundation/ui/Overline';
import { useCrowded } from '@/foundation/useCrowded';

interface HeroCardProps {
  children: ReactNode;
  style?: StyleProp<ViewStyle>;
}

/** The frame of the home's main card. */
export function HeroCard(props: HeroCardProps) {
  const large = useLargeText();
  const crowded = useCrowded();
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
  card: { padding: 20, gap: 14 },
  // Large letters need the room themselves.
  largeCard: { padding: 16, gap: 10 },
  crowdedCard: { padding: 16, gap: 14 },
  tag: { letterSpacing: 0.8 },
  dimmed: { opacity: 0.6 },
});
