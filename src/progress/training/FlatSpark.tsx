import Svg, { Circle, Line } from 'react-native-svg';

import { useTheme } from '@/foundation/theme/useTheme';

/** A flat line in the place of a trend that has not moved. */
export function FlatSpark({ width = 64, height = 28 }: { width?: number; height?: number }) {
  const { colors } = useTheme();
  const middle = height / 2;
  return (
    <Svg width={width} height={height} aria-hidden>
      <Line
        x1={3}
        x2={width - 3}
        y1={middle}
        y2={middle}
        stroke={colors.controlBorder}
        strokeWidth={2}
        strokeLinecap="round"
      />
      <Circle cx={width - 3} cy={middle} r={3} fill={colors.controlBorder} />
    </Svg>
  );
}
