import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { useTouchSize } from '@/foundation/settings/useA11y';
import { useTheme } from '@/foundation/theme/useTheme';
import { Pressable, type PressableProps } from '@/foundation/ui/Pressable';

interface HeaderPillProps extends Pick<
  PressableProps,
  'accessibilityLabel' | 'onPress' | 'pressedLook'
> {
  fill: string;
  children: ReactNode;
}

/** Lower than a finger needs; what can be touched is higher than what is seen. */
export function HeaderPill({ fill, children, ...press }: HeaderPillProps) {
  const { colors, contrast, lines } = useTheme();
  const minHeight = useTouchSize();
  // A panel then has the colour of the page.
  const edge = contrast === 'high' && { borderColor: colors.border, borderWidth: lines.card };
  return (
    <Pressable {...press} style={[styles.touch, { minHeight }]}>
      <View style={[styles.pill, { backgroundColor: fill }, edge]}>{children}</View>
    </Pressable>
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
