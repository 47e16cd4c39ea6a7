import type { WeekAxis, WeeklyVolumes } from '@/body/training/chart/weekAxis';
import type { SegmentPoint } from '@/body/training/segmentPoints';

/** What both forms of the chart draw. */
export interface ChartProps {
  points: readonly SegmentPoint[];
  axis: WeekAxis;
  volumes: WeeklyVolumes | null;
  tooMany: boolean;
}
