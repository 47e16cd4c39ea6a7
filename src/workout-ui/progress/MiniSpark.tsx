/*
 * Draws a trend as a small line with a dot on its last point. The points are scaled to the box
 * first, and the dot changes colour when the newest point is a record.
 */
import { memo } from 'react';
import { View } from 'react-native';

import { useTheme } from '@/foundation/theme/useTheme';
import Svg, { Circle, Polyline } from '@/platform/svg';
import type { TrendPoint } from '@/training-data/strength';
import { sparkLinePoints } from '@/workout-ui/progress/sparkLinePoints';

interface MiniSparkProps {
  points: readonly TrendPoint[];
  width?: number;
  height?: number;
}

/** A trend without axes; the row beside it says the numbers. */
export const MiniSpark = memo(function MiniSpark({
  points,
  width = 64,
  height = 28,
}: MiniSparkProps) {
  const { colors } = useTheme();
  const line = sparkLinePoints(points, width, height);
  const last = line.at(-1);
  // One point makes no line. An empty view of the same size then holds the place, so rows with and
  // without a trend stay aligned.
  if (!last || line.length < 2) return <View style={{ width, height }} />;
  // The flag is on the trend point, while `line` is used for its coordinates.
  const isRecord = points.at(-1)?.record;
  return (
    <Svg width={width} height={height} aria-hidden>
      <Polyline
        points={line.map(({ x, y }) => `${x.toFixed(1)},${y.toFixed(1)}`).join(' ')}
        stroke={colors.text}
        strokeWidth={2}
        strokeLinecap="round"
        strokeLinejoin="round"
        fill="none"
      />
      <Circle cx={last.x} cy={last.y} r={3} fill={isRecord ? colors.record : colors.text} />
    </Svg>
  );
});
