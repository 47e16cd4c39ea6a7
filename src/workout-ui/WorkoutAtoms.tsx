import { memo } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';
import Svg, { Circle, Rect } from 'react-native-svg';

import { spaced } from '@/foundation/language/russian';
import { useLargeText } from '@/foundation/settings/useA11y';
import { face } from '@/foundation/theme/face';
import { intensityBars, withAlpha } from '@/foundation/theme/intensityLook';
import { useTheme } from '@/foundation/theme/useTheme';
import { Button } from '@/foundation/ui/Button';
import { LineIcon, WHOLE_ICON } from '@/foundation/ui/icons/LineIcon';
import { Pressable } from '@/foundation/ui/Pressable';
import { Text } from '@/foundation/ui/Text';
import { tabular } from '@/foundation/ui/useWorkoutStyles';
import type { IntensityLevel } from '@/records/workoutRecords';

const SMALL_GLYPH = { width: 13, height: 12, bar: 3, corner: 1, x: [0, 5, 10], tall: [5, 8, 12] };
const LARGE_GLYPH = {
  width: 19,
  height: 16,
  bar: 5,
  corner: 1.5,
  x: [0, 7, 14],
  tall: [6, 11, 16],
};

interface IntensityGlyphProps {
  level?: IntensityLevel | number | null;
  size?: number;
  color?: string;
  offColor?: string;
}

export const IntensityGlyph = memo(function IntensityGlyph({
  level,
  size = 12,
  color,
  offColor,
}: IntensityGlyphProps) {
  const { colors } = useTheme();
  const glyph = size < 16 ? SMALL_GLYPH : LARGE_GLYPH;
  const lit = intensityBars(level);
  return (
    <Svg
      width={Math.round((size * glyph.width * 10) / glyph.height) / 10}
      height={size}
      viewBox={`0 0 ${glyph.width} ${glyph.height}`}
      style={WHOLE_ICON}
    >
      {glyph.tall.map((tall, bar) => (
        <Rect
          key={tall}
          x={glyph.x[bar]}
          y={glyph.height - tall}
          width={glyph.bar}
          height={tall}
          rx={glyph.corner}
          fill={bar < lit ? (color ?? colors.intensity) : (offColor ?? colors.intensityOff)}
        />
      ))}
    </Svg>
  );
});

const RING = 34;
const RING_RADIUS = 13.5;
const RING_LENGTH = 2 * Math.PI * RING_RADIUS;

interface SetRingProps {
  /** Zero-based. */
  index: number;
  /** A share, 0 to 1. */
  progress?: number | null;
  done?: boolean;
  active?: boolean;
  record?: boolean;
  warmup?: boolean;
  size?: number;
}

export function SetRing({
  index,
  progress,
  done = false,
  active = false,
  record = false,
  warmup = false,
  size = RING,
}: SetRingProps) {
  const { colors } = useTheme();
  const share = Math.min(1, Math.max(0, progress ?? 0));
  const track = active ? colors.now : done ? withAlpha(colors.done, 0.28) : colors.border;
  const arc = record ? colors.record : done ? colors.done : colors.accent;
  return (
    <View style={[styles.centred, { width: size, height: size }]}>
      <Svg
        width={size}
        height={size}
        viewBox={`0 0 ${RING} ${RING}`}
        style={[styles.fill, WHOLE_ICON]}
      >
        <Circle
          cx={RING / 2}
          cy={RING / 2}
          r={RING_RADIUS}
          fill="none"
          stroke={track}
          strokeWidth={3}
        />
        {share > 0 && (
          <Circle
            cx={RING / 2}
            cy={RING / 2}
            r={RING_RADIUS}
            fill="none"
            stroke={arc}
            strokeWidth={3}
            strokeLinecap="round"
            strokeDasharray={[RING_LENGTH * share, RING_LENGTH]}
            transform={`rotate(-90 ${RING / 2} ${RING / 2})`}
          />
        )}
      </Svg>
      <RingText
        text={warmup ? 'Р' : String(index + 1)}
        growth={(1.3 * size) / RING}
        color={done || active ? colors.text : colors.muted}
      />
    </View>
  );
}

interface RingTextProps {
  text: string;
  growth: number;
  color: string;
}

const RingText = memo(function RingText({ text, growth, color }: RingTextProps) {
  return (
    <Text maxFontSizeMultiplier={growth} style={[styles.ringText, tabular, { color }]}>
      {text}
    </Text>
  );
});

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

/** The same one isn't drawn again: it answers a tick before the row around it does. */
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
        styles.centred,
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

interface PrimaryPillProps {
  label: string;
  onPress: () => void;
  disabled?: boolean;
  outlined?: boolean;
  busy?: boolean;
}

export function PrimaryPill({ label, onPress, disabled, outlined, busy }: PrimaryPillProps) {
  // Large words leave the values no room beside them; the dot would hang at the end of the line.
  const separator = useLargeText() ? '\n' : ' · ';
  return (
    <Button
      kind={outlined && !disabled ? 'outlined' : 'main'}
      size="large"
      label={label.replace(' · ', separator)}
      spoken={spaced(label)}
      disabled={disabled}
      busy={busy}
      onPress={onPress}
    />
  );
}

interface OutlineButtonProps {
  label: string;
  onPress: () => void;
  tone?: 'danger';
}

export function OutlineButton({ label, onPress, tone }: OutlineButtonProps) {
  const { colors } = useTheme();
  return (
    <Button
      kind="outlined"
      label={label}
      danger={tone === 'danger'}
      onPress={onPress}
      style={{ borderColor: colors.border }}
    />
  );
}

export function TimerIcon({
  color,
  size = 14,
  off,
}: {
  color: string;
  size?: number;
  off?: boolean;
}) {
  return (
    <LineIcon
      path={`M12 5a8 8 0 1 1 0 16 8 8 0 1 1 0-16M12 8.5V13l3 2M9.5 2h5${off ? 'M3 3l18 18' : ''}`}
      color={color}
      size={size}
    />
  );
}

const styles = StyleSheet.create({
  centred: { alignItems: 'center', justifyContent: 'center' },
  fill: { position: 'absolute', top: 0, left: 0 },
  ringText: face('heavy', 13),
});
