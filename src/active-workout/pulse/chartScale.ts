import type { PulseGraph, PulseSpan } from '@/active-workout/pulse/pulseAnalysis';
import type { ChartMarker } from '@/active-workout/pulse/pulseTimes';

/** The narrowest drawing: on a smaller phone it shrinks as a whole. */
export const MIN_WIDTH = 360;
const PLOT = { left: 36, top: 30, bottom: 128 } as const;
const RIGHT_MARGIN = 4;

export type ChartScale = ReturnType<typeof chartScale>;

/** Full tens with some air above and below. */
export function chartScale(
  { low, peak }: PulseGraph,
  { start, end }: PulseSpan,
  width = MIN_WIDTH,
) {
  const lo = Math.floor((low ?? 80) / 10) * 10 - 5;
  const hi = Math.ceil((peak ?? 150) / 10) * 10 + 5;
  const length = Math.max(end - start, 1);
  const { left, top, bottom } = PLOT;
  const right = width - RIGHT_MARGIN;
  return {
    lo,
    hi,
    left,
    right,
    x: (time: number) => left + ((right - left) * (time - start)) / length,
    y: (bpm: number) => top + ((bottom - top) * (hi - bpm)) / (hi - lo),
  };
}

/** The labels that fit beside each other. */
export function markerLabels(markers: readonly ChartMarker[], { x, left, right }: ChartScale) {
  const labels: { x: number; text: string; selected: boolean }[] = [];
  for (const { start, end, label, selected } of markers) {
    const centre = (x(start) + x(end)) / 2;
    const last = labels.at(-1)?.x ?? -100;
    const inside = centre >= left && centre < right;
    if (inside && centre - last >= Math.max(16, 7 * label.length)) {
      labels.push({ x: centre, text: label, selected });
    }
  }
  return labels;
}
