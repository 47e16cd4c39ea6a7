import { memo } from 'react';

import { GroupsChart } from '@/body/training/chart/GroupsChart';
import { SinceCard } from '@/body/training/SinceCard';
import { useSegmentPoints } from '@/body/training/useSegmentPoints';
import { daysBetween, parseDay } from '@/foundation/language/days';
import { useGroupLoading } from '@/foundation/ui/AllLoadedBoundary';
import type { Measurement } from '@/records/accountRecords';

/** An older last measurement says little: the card then reminds of a new one. */
const FRESH_DAYS = 28;

function isFresh(last: Measurement | undefined, now = new Date()): boolean {
  return last !== undefined && daysBetween(parseDay(last.measured_on), now) <= FRESH_DAYS;
}

/** The training against the body; `grow` fills the rest of a column. */
export const TrainingBodyCard = memo(function TrainingBodyCard({ grow }: { grow?: boolean }) {
  const { points, pending, isKnown, done, since } = useSegmentPoints();
  useGroupLoading(pending);
  if (pending || !isKnown) return null;
  if (points.length >= 3 && isFresh(points.at(-1)?.m)) {
    return <GroupsChart compact points={points} done={done} grow={grow} />;
  }
  return <SinceCard {...since} grow={grow} />;
});
