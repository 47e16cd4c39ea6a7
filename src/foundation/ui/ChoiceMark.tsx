import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';

import { centred } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { CheckIcon } from '@/foundation/ui/icons/Icons';

interface ChoiceMarkProps {
  on: boolean;
  /** A box where several choices can be on. */
  form?: 'tick' | 'dot' | 'box';
  size?: number;
  color?: string;
  /** The colour of the ring while the choice is off. */
  idle?: string;
  /** The colour behind the mark, which shows through the tick. */
  ground?: string;
  style?: StyleProp<ViewStyle>;
}

/** Shows whether the choice beside it is taken. */
export function ChoiceMark({ on, form = 'tick', size = 26, style, ...look }: ChoiceMarkProps) {
  const { colors } = useTheme();
  const { color = colors.text, idle = colors.controlBorder, ground = colors.background } = look;
  const isDot = form === 'dot';
  const dot = 2 * Math.ceil(size / 4);
  return (
    <View
      style={[
        styles.mark,
        {
          width: size,
          height: size,
          borderRadius: form === 'box' ? Math.round(size * 0.3) : size / 2,
          borderColor: on ? color : idle,
        },
        on && !isDot && { backgroundColor: color },
        style,
      ]}
    >
      {on &&
        (isDot ? (
          <View
            style={{ width: dot, height: dot, borderRadius: dot / 2, backgroundColor: color }}
          />
        ) : (
          <CheckIcon size={size > 20 ? 13 : 12} color={ground} />
        ))}
    </View>
  );
}

const styles = StyleSheet.create({
  mark: { ...centred, borderWidth: 2 },
});
