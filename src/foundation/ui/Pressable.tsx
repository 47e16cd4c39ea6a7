import { useTheme } from '@/foundation/theme/useTheme';
import { touchReach } from '@/foundation/ui/press/touchReach';
import { type PressAreaProps, usePressArea } from '@/foundation/ui/press/usePressArea';

export interface PressableProps extends Omit<PressAreaProps, 'whilePressed'> {
  /** How it answers the finger: texts and icons dim most, filled buttons least; a row is filled instead. */
  pressedLook?: 'text' | 'card' | 'filled' | 'row' | 'none';
  /** What it began is still under way: it looks pressed and takes no more presses. */
  busy?: boolean;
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
  return usePressArea({
    accessibilityRole: spoken ? 'button' : undefined,
    'aria-busy': busy || undefined,
    'aria-disabled': disabled || undefined,
    disabled,
    ...rest,
    ...touchReach(hitSlop),
    whilePressed: look,
    style: busy ? [style, look] : style,
  });
}

const looks = {
  text: { opacity: 0.6 },
  card: { opacity: 0.7 },
  filled: { opacity: 0.85 },
  none: undefined,
};
