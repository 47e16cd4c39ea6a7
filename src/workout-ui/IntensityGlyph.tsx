import { memo } from 'react';

import { intensityBars } from '@/foundation/theme/intensityLook';
import { useTheme } from '@/foundation/theme/useTheme';
import { NO_SHRINK_STYLE } from '@/foundation/ui/icons/LineIcon';
import Svg, { Rect } from '@/platform/svg';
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
      style={NO_SHRINK_STYLE}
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
