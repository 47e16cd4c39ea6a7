import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';

import { useTextScale } from '@/foundation/settings/useA11y';
import { face, inRow } from '@/foundation/theme/face';
import { fonts, radius } from '@/foundation/theme/palettes';
import { useTheme } from '@/foundation/theme/useTheme';
import { CheckIcon } from '@/foundation/ui/icons/Icons';
import { Pressable, type PressableProps } from '@/foundation/ui/Pressable';
import { Text } from '@/foundation/ui/Text';

interface ChipProps extends Pick<PressableProps, 'disabled' | 'onLayout'> {
  label: string;
  /** What a screen reader says instead of the label. */
  spoken?: string;
  on: boolean;
  /** A radio is one choice of several; a button switches something by itself. */
  role?: 'radio' | 'checkbox' | 'button' | 'tab';
  /** The chosen one is outlined, or filled with the colour of texts or of main buttons. */
  look?: 'outlined' | 'inverse' | 'main';
  minHeight?: number;
  /** The words may come close to its ends. */
  snug?: boolean;
  /** The border's colour while the chip is off. */
  outline?: string;
  /** The chosen one has a tick too. */
  ticked?: boolean;
  /** While it is off, the place for the tick is left free, so that a tick moves no other chip. */
  steady?: boolean;
  /** How much there is of it, after the label. */
  count?: number;
  /** One line under the label. */
  hint?: string;
  /** The most lines of the label; 0 for as many as it needs. */
  lines?: number;
  style?: StyleProp<ViewStyle>;
  onPress: () => void;
}

export function Chip({
  label,
  spoken = label,
  on,
  role = 'radio',
  look = 'outlined',
  minHeight = 36,
  snug = false,
  outline,
  ticked = false,
  steady = false,
  count,
  hint,
  lines = 1,
  style,
  ...press
}: ChipProps) {
  const theme = useTheme();
  const { colors } = theme;
  const hintWidth = 140 * useTextScale();
  const isCounted = count !== undefined;
  const isFilled = on && look !== 'outlined';
  // Beside its count a label must not be muted itself.
  const idleInk = look === 'outlined' && !isCounted ? colors.muted : colors.text;
  const [fill, edge, ink] = on
    ? {
        outlined: [colors.panelSoft, colors.text, colors.text],
        inverse: [colors.text, colors.text, colors.background],
        main: [colors.primaryButton, colors.primaryButton, colors.onPrimaryButton],
      }[look]
    : [undefined, outline ?? colors.border, idleInk];
  // In high contrast every chip has the same dark outline: the chosen one's is heavier, and grows inwards.
  const heavy = on && theme.contrast === 'high' && { borderWidth: theme.lines.focus };
  const state =
    role === 'radio' || role === 'checkbox' ? { 'aria-checked': on } : { 'aria-selected': on };
  return (
    <Pressable
      {...press}
      {...state}
      screenOnly={!on}
      accessibilityRole={role}
      accessibilityLabel={spoken}
      pressedLook="card"
      style={[styles.touch, style]}
    >
      <View
        style={[
          styles.chip,
          {
            minHeight,
            borderRadius: lines === 1 ? radius.pill : minHeight / 2,
            backgroundColor: fill,
            borderColor: edge,
          },
          heavy && [styles.heavy, heavy],
          lines !== 1 && !hint && styles.wrapping,
          snug && styles.snug,
          steady && !on && styles.tickRoom,
          press.disabled && styles.disabled,
        ]}
      >
        {ticked && on && <CheckIcon size={TICK} color={ink} />}
        <View style={styles.words}>
          <Text
            numberOfLines={lines}
            style={[styles.label, isCounted && on && styles.strong, { color: ink }]}
          >
            {label}
            {isCounted && (
              <Text style={[styles.label, { color: isFilled ? ink : colors.muted }]}>
                {` ${count}`}
              </Text>
            )}
          </Text>
          {hint && (
            <Text
              numberOfLines={1}
              style={[styles.hint, { maxWidth: hintWidth, color: on ? ink : colors.muted }]}
            >
              {hint}
            </Text>
          )}
        </View>
      </View>
    </Pressable>
  );
}

const TICK = 12;
const GAP = 6;
const SIDE = 14;

const styles = StyleSheet.create({
  // The margin around the chip belongs to its touch area.
  touch: { maxWidth: '100%', marginVertical: -4, paddingVertical: 4 },
  chip: { ...inRow, paddingHorizontal: SIDE, borderWidth: 1.5, justifyContent: 'center', gap: GAP },
  heavy: { paddingHorizontal: 12.5 },
  wrapping: { paddingVertical: 6 },
  snug: { paddingHorizontal: 6 },
  tickRoom: { paddingHorizontal: SIDE + (TICK + GAP) / 2 },
  disabled: { opacity: 0.5 },
  words: { flexShrink: 1, alignItems: 'center' },
  label: { ...face('bold', 14), fontVariant: ['tabular-nums'], textAlign: 'center' },
  strong: { fontFamily: fonts.heavy },
  hint: face('regular', 12),
});
