const STEPS = [0.5, 1, 2, 2.5, 5, 10, 20, 25, 50, 100, 200];

/** Where the lowest grid value lies, and how far above it the highest one. */
const BOTTOM = 113;
const SPAN = 84;
const RIGHT_INSET = 8;

/** Three or four even grid values from the highest to the lowest; two when the values lie too far apart. */
export function ticks(min: number, max: number): number[] {
  for (const step of STEPS) {
    const low = Math.floor(min / step) * step;
    const high = Math.max(low + 2 * step, Math.ceil(max / step) * step);
    const count = Math.round((high - low) / step) + 1;
    if (count <= 4) return Array.from({ length: count }, (_, index) => high - index * step);
  }
  return [max, min];
}

interface Value {
  t: number;
  y: number;
}

/** Places values in a drawing of this width, whose plot begins at `left`. */
export function oneRmScale<Point extends Value>(
  points: readonly Point[],
  grid: readonly number[],
  { left, width }: { left: number; width: number },
) {
  const highest = grid[0] ?? 0;
  const lowest = grid.at(-1) ?? 0;
  const first = points[0]?.t ?? 0;
  const last = points.at(-1)?.t ?? 0;

  const y = (value: number) =>
    BOTTOM - ((value - lowest) / Math.max(0.000001, highest - lowest)) * SPAN;
  const along = (t: number, index: number) => {
    if (last > first) return (t - first) / (last - first);
    return points.length > 1 ? index / (points.length - 1) : 1;
  };
  const x = (t: number, index: number) =>
    left + along(t, index) * Math.max(0, width - left - RIGHT_INSET);

  return {
    lines: grid.map(value => ({ value, y: y(value) })),
    marks: points.map((point, index) => ({
      ...point,
      value: point.y,
      x: x(point.t, index),
      y: y(point.y),
    })),
  };
}
