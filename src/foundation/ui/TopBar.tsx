import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { typo } from '@/foundation/language/russian';
import { useLargeText, useTextScale } from '@/foundation/settings/useA11y';
import { face, inRow } from '@/foundation/theme/face';
import { spacing } from '@/foundation/theme/palettes';
import { useTheme } from '@/foundation/theme/useTheme';
import { Chevron } from '@/foundation/ui/icons/Chevron';
import { Pressable } from '@/foundation/ui/Pressable';
import { Text } from '@/foundation/ui/Text';

export interface TopBarProps {
  onBack: () => void;
  /** Where back leads to, in words beside the arrow. */
  back?: string;
  /** What a screen reader says instead. */
  spokenBack?: string;
  title?: string;
  /** In the place of the title. */
  children?: ReactNode;
  /** At the right end: a quiet small `Button`, an `IconButton` with `edge="right"` … */
  right?: ReactNode;
}

/** Above a screen that was opened from another; it keeps the page's margins itself. */
export function TopBar({ onBack, back, spokenBack, title, children, right }: TopBarProps) {
  const large = useLargeText();
  const side = [styles.side, useTextScale() > 1 && styles.enlarged];
  const button = <BackButton words={back} spoken={spokenBack} onPress={onBack} />;
  const heading = title ? <Title beside={!back}>{typo(title)}</Title> : null;

  if (back && heading && !large) {
    return (
      <View style={styles.bar}>
        <View style={side}>{button}</View>
        {heading}
        <View style={[side, styles.right]}>{right}</View>
      </View>
    );
  }
  // Large words need the whole width.
  const below = back && heading;
  return (
    <View>
      <View style={styles.bar}>
        {button}
        <View style={styles.rest}>{!below && (children ?? heading)}</View>
        {right}
      </View>
      {below && <View style={styles.below}>{heading}</View>}
    </View>
  );
}

interface BackButtonProps {
  words?: string;
  spoken?: string;
  onPress: () => void;
}

function BackButton({ words, spoken, onPress }: BackButtonProps) {
  const { colors, ink } = useTheme();
  const large = useLargeText();
  return (
    <Pressable
      screenOnly
      accessibilityLabel={spoken ?? (words && words !== 'Назад' ? `Назад: ${words}` : 'Назад')}
      onPress={onPress}
      style={styles.back}
    >
      <Chevron left size={large ? 28 : 22} color={colors.text} />
      {words ? (
        <Text
          numberOfLines={large ? undefined : 1}
          adjustsFontSizeToFit={!large}
          minimumFontScale={0.6}
          style={[styles.words, ink.text]}
        >
          {words}
        </Text>
      ) : null}
    </Pressable>
  );
}

function Title({ beside, children }: { beside: boolean; children: string }) {
  const { ink } = useTheme();
  const large = useLargeText();
  return (
    <Text
      accessibilityRole="header"
      numberOfLines={large ? undefined : 2}
      style={[styles.title, !beside && !large && styles.centred, ink.text]}
    >
      {children}
    </Text>
  );
}

const styles = StyleSheet.create({
  bar: { ...inRow, minHeight: 56, paddingHorizontal: spacing.page, paddingVertical: 4, gap: 8 },
  // Wide enough for the arrow, also beside a long title.
  side: { flex: 1, minWidth: 44, flexDirection: 'row' },
  // Wide enough for the arrow and a short word in full size.
  enlarged: { minWidth: 64 },
  right: { justifyContent: 'flex-end' },
  rest: { flex: 1, minWidth: 0 },
  below: { paddingHorizontal: spacing.page, paddingBottom: 8 },
  // The tip of the arrow stands on the edge of the page.
  back: { ...inRow, flexShrink: 1, minWidth: 44, minHeight: 44, marginLeft: -8, gap: 2 },
  words: { flexShrink: 1, ...face('semibold', 15) },
  title: { flexShrink: 1, ...face('heavy', 18) },
  centred: { textAlign: 'center' },
});
