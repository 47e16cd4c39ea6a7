import { useMemo } from 'react';

import { CONSIDERED, type SegmentPoint, segmentPoints } from '@/body/training/segmentPoints';
import { absentList } from '@/engine/absentList';
import { useWorkout } from '@/engine/useWorkout';
import { useVandelorix } from '@/session/useVandelorix';
import { useSegmentsOf } from '@/training-data/useSegments';
import { doneWorkouts } from '@/training-data/weekStreak';

const NO_POINTS: SegmentPoint[] = [];

/** The selected diary's measurements by body group, and its finished workouts beside them. */
export function useSegmentPoints() {
  const measurements = useVandelorix(session => session.measurements);
  const token = useVandelorix(session => session.token);
  const sessionLoading = useVandelorix(session => session.loading);
  const history = useWorkout(store => store.history);
  const absent = useWorkout(absentList);

  const newest = useMemo(() => measurements.slice(-CONSIDERED), [measurements]);
  const ids = useMemo(() => newest.map(({ id }) => id), [newest]);
  const { byId, loading, failed } = useSegmentsOf(token, ids);
  const done = useMemo(() => doneWorkouts(history ?? []), [history]);
  const points = useMemo(() => {
    const found = segmentPoints(newest, byId, done);
    return found.length > 0 ? found : NO_POINTS;
  }, [newest, byId, done]);

  const offline = token !== null && failed;
  return {
    points,
    done,
    /**
     * True when some segments could not be loaded, so that nobody knows whether there are more
     * points.
     */
    offline,
    absent,
    /** True while nothing is known yet. */
    pending:
      (sessionLoading && measurements.length === 0) || (token !== null && !offline && loading),
    lastAny: newest.at(-1) ?? null,
  };
}
