import type { PulseGraph, PulseSpan } from '@/active-workout/pulse/pulseAnalysis';
import type { ChartMarker } from '@/active-workout/pulse/pulseTimes';

/** The drawing's own units. */
export const PLOT = { left: 36, right: 356, top: 30, bottom: 128 } as const;

export interface ChartScale {
  /** Bounds of the shown heart rates. */
  lo: number;
  hi: number;
  x: (time: number) => number;
  y: (bpm: number) => number;
}

/** Full tens with some air above and below. */
export function chartScale({ low, peak }: PulseGraph, { start, end }: PulseSpan): ChartScale {
  const lo = Math.floor((low ?? 80) / 10) * 10 - 5;
  const hi = Math.ceil((peak ?? 150) / 10) * 10 + 5;
  const length = Math.max(end - start, 1);
  const { left, right, top, bottom } = PLOT;
  return {
    lo,
    hi,
    x: time => left + ((right - left) * (time - start)) / length,
    y: bpm => top + ((bottom - top) * (hi - bpm)) / (hi - lo),
  };
}

interface MarkerLabel {
  x: number;
  text: string;
  selected: boolean;
}

/** The labels that fit beside each other. */
export function markerLabels(markers: readonly ChartMarker[], x: ChartScale['x']): MarkerLabel[] {
  const labels: MarkerLabel[] = [];
  for (const { start, end, label, selected } of markers) {
    const centre = (x(start) + x(end)) / 2;
    const last = labels.at(-1)?.x ?? -100;
    const inside = centre >= PLOT.left && centre <= PLOT.right - 1;
    if (inside && centre - last >= Math.max(16, 7 * label.length)) {
      labels.push({ x: centre, text: label, selected });
    }
  }
  return labels;
}
