import type { TrendPoint } from '@/training-data/strength';

const INSET = 3;

/** Places the points in the box by time and value; points of one moment are spread evenly, a flat trend runs in the middle. */
export function sparkLinePoints(points: readonly TrendPoint[], width: number, height: number) {
  const start = points[0]?.t ?? 0;
  const span = (points.at(-1)?.t ?? 0) - start;
  const values = points.map(point => point.y);
  const lowest = Math.min(...values);
  const range = Math.max(...values) - lowest;
  return points.map(({ t, y }, index) => {
    const along = span > 0 ? (t - start) / span : index / (points.length - 1);
    return {
      x: INSET + along * (width - 2 * INSET),
      y: range > 0 ? height - INSET - ((y - lowest) / range) * (height - 2 * INSET) : height / 2,
    };
  });
}
