import type { SegmentPoint } from '@/body/training/segmentPoints';
import type { WeekAxis, WeeklyVolumes } from '@/body/training/weekAxis';

/** What both forms of the chart draw. */
export interface ChartProps {
  points: readonly SegmentPoint[];
  axis: WeekAxis;
  volumes: WeeklyVolumes | null;
  tooMany: boolean;
}
