import { StyleSheet, View } from 'react-native';

import { face } from '@/foundation/theme/face';
import { useTheme } from '@/foundation/theme/useTheme';
import { CheckIcon } from '@/foundation/ui/icons/Icons';
import { Pressable } from '@/foundation/ui/Pressable';
import { Text } from '@/foundation/ui/Text';

interface ChipProps {
  label: string;
  /** What a screen reader says instead of the label. */
  spoken?: string;
  on: boolean;
  /** A radio is one choice of several; a button switches something by itself. */
  role?: 'radio' | 'button' | 'tab';
  minHeight?: number;
  /** The border's colour while the chip is off. */
  outline?: string;
  /** The chosen one has a tick too. */
  ticked?: boolean;
  onPress: () => void;
}

export function Chip({
  label,
  spoken = label,
  on,
  role = 'radio',
  minHeight = 36,
  outline,
  ticked = false,
  onPress,
}: ChipProps) {
  const { colors, contrast, lines } = useTheme();
  const ink = on ? colors.text : colors.muted;
  const look = on
    ? { backgroundColor: colors.panelSoft, borderColor: colors.text }
    : { borderColor: outline ?? colors.border };
  // In high contrast every chip has the same dark outline: the chosen one's is heavier, and grows inwards.
  const heavy = on && contrast === 'high' && { ...styles.heavy, borderWidth: lines.focus };
  const state = role === 'radio' ? { 'aria-checked': on } : { 'aria-selected': on };
  return (
    <Pressable
      {...state}
      accessibilityRole={role}
      accessibilityLabel={spoken}
      aria-pressed={role === 'button' ? on : undefined}
      onPress={onPress}
      pressedLook="card"
      style={styles.touch}
    >
      <View style={[styles.chip, { minHeight }, look, heavy]}>
        {ticked && on && <CheckIcon size={12} color={ink} />}
        <Text numberOfLines={1} style={[styles.label, { color: ink }]}>
          {label}
        </Text>
      </View>
    </Pressable>
  );
}

const styles = StyleSheet.create({
  // The margin around the chip belongs to its touch area.
  touch: { maxWidth: '100%', marginVertical: -4, paddingVertical: 4 },
  chip: {
    paddingHorizontal: 14,
    borderWidth: 1.5,
    borderRadius: 999,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 6,
  },
  heavy: { paddingHorizontal: 12.5 },
  label: {
    flexShrink: 1,
    ...face('bold', 14),
    fontVariant: ['tabular-nums'],
  },
});
