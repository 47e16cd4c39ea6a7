import { memo } from 'react';
import { type StyleProp, StyleSheet, type ViewStyle } from 'react-native';

import { centred } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { LineIcon } from '@/foundation/ui/icons/LineIcon';
import { Pressable } from '@/foundation/ui/Pressable';

interface CheckButtonProps {
  done: boolean;
  active?: boolean;
  onPress: () => void;
  onLongPress?: () => void;
  disabled?: boolean;
  size?: number;
  hitSlop?: number;
  accessibilityLabel?: string;
  style?: StyleProp<ViewStyle>;
}

/** Not redrawn with its row, because it has shown the tick before. */
export const CheckButton = memo(function CheckButton({
  done,
  active = false,
  onPress,
  onLongPress,
  disabled,
  size = 44,
  hitSlop = 4,
  accessibilityLabel = done ? 'Отменить подход' : 'Записать подход',
  style,
}: CheckButtonProps) {
  const { colors, radius } = useTheme();
  const mark = size >= 52 ? 22 : 20;
  return (
    <Pressable
      accessibilityLabel={accessibilityLabel}
      disabled={disabled}
      hitSlop={hitSlop}
      delayLongPress={450}
      onPress={onPress}
      onLongPress={onLongPress}
      style={[
        styles.button,
        { width: size, height: size, borderRadius: radius.md },
        // A done one keeps an unseen border: without it a tick would make the browser lay out the card again.
        {
          borderColor: done ? 'transparent' : active ? colors.now : colors.border,
          borderWidth: done || active ? 2 : 1.5,
        },
        style,
      ]}
    >
      <LineIcon
        path="M5 12.5l4.5 4.5L19 7.5"
        color={done ? colors.done : active ? colors.now : colors.controlBorder}
        size={mark}
        stroke={3}
      />
    </Pressable>
  );
});

const styles = StyleSheet.create({
  button: centred,
});
