import { memo } from 'react';
import { StyleSheet, View } from 'react-native';

import { centred, face } from '@/foundation/theme/face';
import { withAlpha } from '@/foundation/theme/intensityLook';
import { useTheme } from '@/foundation/theme/useTheme';
import { NO_SHRINK_STYLE } from '@/foundation/ui/icons/LineIcon';
import { Text } from '@/foundation/ui/Text';
import { tabular } from '@/foundation/ui/useWorkoutStyles';
import Svg, { Circle } from '@/platform/svg';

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
    <View style={[styles.ring, { width: size, height: size }]}>
      <Svg
        width={size}
        height={size}
        viewBox={`0 0 ${RING} ${RING}`}
        style={[styles.fill, NO_SHRINK_STYLE]}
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
    <Text maxFontSizeMultiplier={growth} style={[styles.text, tabular, { color }]}>
      {text}
    </Text>
  );
});

const styles = StyleSheet.create({
  ring: centred,
  fill: { position: 'absolute', top: 0, left: 0 },
  text: face('heavy', 13),
});
