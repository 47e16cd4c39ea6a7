import type { ComponentProps } from 'react';
import { type StyleProp, StyleSheet, type ViewStyle } from 'react-native';

import { useTheme } from '@/foundation/theme/useTheme';
import { PressArea } from '@/foundation/ui/press/PressArea';
import { touchReach } from '@/foundation/ui/touchReach';

/** What the browser's press area doesn't tell. */
type Untold = 'onPressIn' | 'onPressOut' | 'onPressMove' | 'onHoverIn' | 'onHoverOut';

export interface PressableProps extends Omit<ComponentProps<typeof PressArea>, 'style' | Untold> {
  /** How it answers the finger: texts and icons dim most, filled buttons least; a row is filled instead. */
  pressedLook?: 'text' | 'card' | 'filled' | 'row' | 'none';
  /** What it began is still under way: it looks pressed and takes no more presses. */
  busy?: boolean;
  style?: StyleProp<ViewStyle>;
}

/** Whatever can be pressed. A button, unless it has another role or screen readers pass it by. */
export function Pressable({
  pressedLook = 'text',
  hitSlop,
  busy = false,
  disabled = busy,
  style,
  ...rest
}: PressableProps) {
  const { colors } = useTheme();
  const spoken = !rest.role && !rest['aria-hidden'] && rest.accessible !== false;
  const look =
    pressedLook === 'row' ? { backgroundColor: colors.selectedFill } : looks[pressedLook];
  return (
    <PressArea
      accessibilityRole={spoken ? 'button' : undefined}
      aria-busy={busy || undefined}
      aria-disabled={disabled || undefined}
      disabled={disabled}
      {...rest}
      {...touchReach(hitSlop)}
      style={
        pressedLook === 'none' ? style : ({ pressed }) => (pressed || busy ? [style, look] : style)
      }
    />
  );
}

const looks = StyleSheet.create({
  text: { opacity: 0.6 },
  card: { opacity: 0.7 },
  filled: { opacity: 0.85 },
  none: {},
});
