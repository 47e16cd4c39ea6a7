import { useMemo } from 'react';

import { CompactChart } from '@/body/training/chart/CompactChart';
import { FullChart } from '@/body/training/chart/FullChart';
import { axisOf } from '@/body/training/chart/weekAxis';
import type { SegmentPoint } from '@/body/training/segmentPoints';
import { useWeeklyVolumes } from '@/body/training/useGroupTotals';
import type { WorkoutListItem } from '@/records/workoutRecords';

interface GroupsChartProps {
  /** Oldest first; at least one. */
  points: readonly SegmentPoint[];
  done: readonly WorkoutListItem[];
  /** The small card that leads to the whole chart. */
  compact?: boolean;
  pair?: number | null;
  onPick?: (index: number) => void;
  /** The small card fills the rest of a column. */
  grow?: boolean;
}

/** Muscle by body group over time, against what was trained. */
export function GroupsChart({
  points,
  done,
  compact = false,
  pair = null,
  onPick,
  grow = false,
}: GroupsChartProps) {
  const axis = useMemo(() => axisOf(points), [points]);
  const { volumes, tooMany } = useWeeklyVolumes(done, axis);
  const chart = { points, axis, volumes, tooMany };
  if (compact) return <CompactChart {...chart} grow={grow} />;
  return <FullChart {...chart} pair={pair} onPick={onPick} />;
}
