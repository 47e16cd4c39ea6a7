import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { useTouchSize } from '@/foundation/settings/useA11y';
import { useTheme } from '@/foundation/theme/useTheme';
import { Pressable, type PressableProps } from '@/foundation/ui/Pressable';

interface HeaderPillProps extends Pick<PressableProps, 'accessibilityLabel' | 'pressedLook'> {
  fill: string;
  /** Null: it only shows. */
  onPress: (() => void) | null;
  children: ReactNode;
}

/**
 * A small pill in the header. Its touch area is higher than what is seen, because a finger needs
 * more.
 */
export function HeaderPill({ fill, onPress, children, ...press }: HeaderPillProps) {
  const { colors, contrast, lines } = useTheme();
  const minHeight = useTouchSize();
  // In high contrast panels have the colour of the page, so the pill gets an edge.
  const edge = contrast === 'high' && { borderColor: colors.border, borderWidth: lines.card };
  const pill = <View style={[styles.pill, { backgroundColor: fill }, edge]}>{children}</View>;
  const touch = [styles.touch, { minHeight }];
  const { accessibilityLabel } = press;
  return onPress ? (
    <Pressable {...press} onPress={onPress} style={touch}>
      {pill}
    </Pressable>
  ) : (
    <View
      accessible
      accessibilityRole="image"
      accessibilityLabel={accessibilityLabel}
      style={touch}
    >
      {pill}
    </View>
  );
}

const styles = StyleSheet.create({
  touch: { flexShrink: 0, justifyContent: 'center' },
  pill: {
    minHeight: 36,
    paddingHorizontal: 14,
    borderRadius: 999,
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
  },
});
