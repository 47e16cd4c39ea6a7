import { WEEK_MS, type WeekAxis } from '@/body/training/chart/weekAxis';
import { PRECISION_KG } from '@/body/training/massChange';
import type { BodyGroup, SegmentPoint } from '@/body/training/segmentPoints';
import { DAY_MS, parseDay } from '@/foundation/language/days';

/** Points of the screen; the line runs in a band at the top, the bars stand at the bottom. */
export const STRIP = {
  full: { height: 70, top: 8, bottom: 36, bar: 24, line: 2 },
  compact: { height: 30, top: 3, bottom: 14, bar: 11, line: 1.5 },
} as const;

/** Free at both ends. */
const INSET = 6;

function timeX(time: number, { t0, t1 }: WeekAxis, width: number): number {
  return INSET + ((time - t0) / (t1 - t0)) * (width - 2 * INSET);
}

/** A measurement stands at noon of its day. */
export function pointX({ m }: SegmentPoint, axis: WeekAxis, width: number): number {
  return timeX(parseDay(m.measured_on).getTime() + DAY_MS / 2, axis, width);
}

export type StripDot = ReturnType<typeof muscleMassPoints>[number];

/** The group's muscle over time; `index` is a point's place in the whole list. Changes within the analyser's precision stay small. */
export function muscleMassPoints(
  points: readonly SegmentPoint[],
  group: BodyGroup,
  axis: WeekAxis,
  { width, compact }: { width: number; compact: boolean },
) {
  const { top, bottom } = STRIP[compact ? 'compact' : 'full'];
  const known = points.flatMap((point, index) => {
    const mass = point.masses[group].muscle;
    return mass === null ? [] : [{ index, mass, x: pointX(point, axis, width) }];
  });
  const masses = known.map(({ mass }) => mass);
  const [lowest, highest] = [Math.min(...masses), Math.max(...masses)];
  const centre = (lowest + highest) / 2;
  const half = Math.max((highest - lowest) / 2, PRECISION_KG);
  return known.map(dot => ({
    ...dot,
    y: bottom - ((dot.mass - centre + half) / (2 * half)) * (bottom - top),
  }));
}

/** The weeks' volumes; the tallest bar belongs to the group's own largest week. */
export function stripBars(
  volumes: readonly number[],
  axis: WeekAxis,
  { width, compact }: { width: number; compact: boolean },
) {
  const { height: strip, bar: tallest } = STRIP[compact ? 'compact' : 'full'];
  const largest = Math.max(0, ...volumes);
  const week = (WEEK_MS / (axis.t1 - axis.t0)) * (width - 2 * INSET);
  const barWidth = Math.min(10, Math.max(2, week * 0.62));
  return volumes.flatMap((volume, index) => {
    const monday = axis.weeks[index];
    if (volume <= 0 || monday === undefined) return [];
    const height = Math.max(2, (volume / largest) * tallest);
    const middle = timeX(monday + WEEK_MS / 2, axis, width);
    return [{ x: middle - barWidth / 2, y: strip - 1 - height, width: barWidth, height }];
  });
}

const LABEL_GAP = 34;
const LABEL_WIDTH = 24;

/** The first days of months, as far as their names don't run into each other or over the end. */
export function monthStarts(axis: WeekAxis, width: number): { date: Date; x: number }[] {
  const placed: { date: Date; x: number }[] = [];
  const start = new Date(axis.t0);
  for (let month = start.getMonth() + 1; ; month += 1) {
    const date = new Date(start.getFullYear(), month, 1);
    if (date.getTime() >= axis.t1) return placed;
    const x = timeX(date.getTime(), axis, width);
    if (x > width - LABEL_WIDTH) return placed;
    const before = placed.at(-1);
    if (!before || x - before.x > LABEL_GAP) placed.push({ date, x });
  }
}
