/*
 * Draws the finished sets of an exercise as coloured sectors of a ring and the remaining ones in
 * the inactive colour.
 */
import { memo } from 'react';

import { inactiveColor } from '@/foundation/theme/palettes';
import { useTheme } from '@/foundation/theme/useTheme';
import Svg, { Path } from '@/platform/svg';
import { ringSectors } from '@/workout-ui/progress/markShapes';

const STROKE = 3.4;

interface SetsRingProps {
  done: number;
  total: number;
  color: string;
  size: number;
}

export const SetsRing = memo(function SetsRing({ done, total, color, size }: SetsRingProps) {
  const empty = inactiveColor(useTheme());
  // Extra sets fill the ring but do not run past it.
  const full = Math.min(done, total);
  // Gaps shrink as sectors do: 12 sets have 30 degrees each, of which 8 are gap and 22 are drawn.
  const gap = total > 1 ? Math.min(24, 96 / total) : 0;
  const rest = ringSectors(full, total, total, gap);
  const loaded = ringSectors(0, full, total, gap);
  return (
    <Svg width={size} height={size} viewBox="0 0 24 24">
      {rest ? <Path d={rest} fill="none" stroke={empty} strokeWidth={STROKE} /> : null}
      {loaded ? <Path d={loaded} fill="none" stroke={color} strokeWidth={STROKE} /> : null}
    </Svg>
  );
});
