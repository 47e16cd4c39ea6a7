import Svg, { Line, Rect } from 'react-native-svg';

import type { BalanceRow } from '@/body/segments/balance/balance';
import { useTheme } from '@/foundation/theme/useTheme';

const WIDTH = 120;
const MIDDLE = WIDTH / 2;
const HEIGHT = 16;
/** Percent that fills one half. */
const FULL = 10;
/** Percent that the ticks mark. */
const TICK = 5;
const SHORTEST = 3;

function barLength(difference: number): number {
  return Math.max(SHORTEST, (Math.min(FULL, difference) / FULL) * MIDDLE);
}

/** Grows from the middle towards the heavier side. */
export function BalanceTrack({ row, ticks }: { row: BalanceRow; ticks: boolean }) {
  const { colors } = useTheme();
  const { heavier, difference, bad } = row;
  const length = barLength(difference);
  const tick = (TICK / FULL) * MIDDLE;
  return (
    <Svg width={WIDTH} height={HEIGHT} aria-hidden>
      <Rect y={5} width={WIDTH} height={6} rx={3} fill={colors.panelSoft} />
      {heavier && (
        <Rect
          x={heavier === 'right' ? MIDDLE - length : MIDDLE}
          y={5}
          width={length}
          height={6}
          rx={1.5}
          fill={bad ? colors.worse : colors.text}
        />
      )}
      {ticks &&
        [MIDDLE - tick, MIDDLE + tick].map(x => (
          <Line key={x} x1={x} x2={x} y1={3} y2={13} stroke={colors.faint} strokeWidth={1} />
        ))}
      <Line x1={MIDDLE} x2={MIDDLE} y2={HEIGHT} stroke={colors.muted} strokeWidth={1.5} />
    </Svg>
  );
}
