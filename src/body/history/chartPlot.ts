import type { PlottedPoints } from '@/body/history/metricSeries';

/** Room between the lowest point and the baseline, and above the highest point. */
const FOOT = 10;
const HEAD = 16;
const SIDE = 8;

export const baselineY = (height: number): number => height - 12;

/** The points of a plot; equal values run in the middle. */
export function plotPlaces(values: readonly number[], width: number, height: number) {
  const bottom = baselineY(height) - FOOT;
  const lowest = Math.min(...values);
  const range = Math.max(...values) - lowest;
  const step = stepOf(values.length, width);
  return values.map((value, index) => ({
    x: values.length > 1 ? SIDE + index * step : width / 2,
    y: range > 0 ? bottom - ((value - lowest) / range) * (bottom - HEAD) : (bottom + HEAD) / 2,
  }));
}

const stepOf = (count: number, width: number) => (count > 1 ? (width - 2 * SIDE) / (count - 1) : 0);

/** The first point, the focus and the last, without those that would touch the focus's label. */
export function labelledPointIndexes(
  { points, focusAt }: PlottedPoints,
  width: number,
  room: number,
): number[] {
  const step = stepOf(points.length, width);
  return [...new Set([0, focusAt, points.length - 1])].filter(
    at => at === focusAt || Math.abs(at - focusAt) * step >= room,
  );
}
