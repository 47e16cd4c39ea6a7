import { useMemo } from 'react';

import { MAX_MEASUREMENTS, segmentPoints } from '@/body/training/segmentPoints';
import { firstAbsentList } from '@/engine/firstAbsentList';
import { useWorkout } from '@/engine/useWorkout';
import { useVandelorix } from '@/session/useVandelorix';
import { useSegmentsOf } from '@/training-data/useSegments';
import { doneWorkouts } from '@/training-data/weekStreak';

/** The selected diary's measurements by body group, and its finished workouts beside them. */
export function useSegmentPoints() {
  const measurements = useVandelorix(session => session.measurements);
  const token = useVandelorix(session => session.token);
  const isKnown = useVandelorix(session => session.bodyLoaded);
  const isComing = useVandelorix(session => session.bodyIsComing);
  const history = useWorkout(store => store.history);
  const absent = useWorkout(firstAbsentList);

  const newest = useMemo(() => measurements.slice(-MAX_MEASUREMENTS), [measurements]);
  const ids = newest.map(({ id }) => id);
  const { byId, loading, failed } = useSegmentsOf(token, ids);
  const done = useMemo(() => doneWorkouts(history ?? []), [history]);
  const points = useMemo(() => segmentPoints(newest, byId, done), [newest, byId, done]);

  // Some segments could not be loaded: nobody knows whether there are more points.
  const offline = token !== null && failed;
  const lastAny = newest.at(-1) ?? null;
  const last = offline ? lastAny : (points.at(-1)?.m ?? null);
  return {
    points,
    done,
    absent,
    pending: isComing || (token !== null && !offline && loading),
    /** False where measurements could not be loaded: nobody may say then that there are none. */
    isKnown,
    offline,
    lastAny,
    /** What the card shows that counts from the last measurement. */
    since: { last, lastAny, done, bySegments: !offline },
  };
}
