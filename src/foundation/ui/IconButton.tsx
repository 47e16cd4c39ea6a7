import type { ComponentType } from 'react';
import { type StyleProp, StyleSheet, type ViewStyle } from 'react-native';

import { centred } from '@/foundation/theme/face';
import { spacing } from '@/foundation/theme/palettes';
import { useTheme } from '@/foundation/theme/useTheme';
import { Pressable, type PressableProps } from '@/foundation/ui/Pressable';

interface IconButtonProps extends Omit<PressableProps, 'children' | 'style'> {
  /** What a screen reader calls it. */
  label: string;
  icon: ComponentType<{ color: string; size?: number }>;
  size?: number;
  color?: string;
  /** At this end of a row its lines stand on the edge, and the touch area reaches beyond it. */
  edge?: 'left' | 'right';
  style?: StyleProp<ViewStyle>;
}

/** An icon with 44 × 44 points around it. */
export function IconButton({
  label,
  icon: Icon,
  size = 22,
  color,
  edge,
  style,
  ...rest
}: IconButtonProps) {
  const { colors } = useTheme();
  // A quarter of an icon's square is empty on each side.
  const beyond = Math.max(size / 4 - TOUCH / 2, -spacing.page);
  return (
    <Pressable
      screenOnly
      accessibilityLabel={label}
      {...rest}
      style={[
        styles.button,
        edge === 'left' && { marginLeft: beyond },
        edge === 'right' && { marginRight: beyond },
        style,
      ]}
    >
      <Icon color={color ?? colors.text} size={size} />
    </Pressable>
  );
}

const TOUCH = 44;

const styles = StyleSheet.create({
  button: { ...centred, minWidth: TOUCH, minHeight: TOUCH },
});
