import { useMemo } from 'react';

import { useWorkout } from '@/engine/useWorkout';
import { recentWorkouts } from '@/plan/editor/editorActions';
import { lastTimes } from '@/training-data/lastTimes';
import { useWorkoutDetails } from '@/training-data/useWorkoutDetails';

/** The newest finished workouts, and by exercise what was done in them. */
export function useRecentWorkouts() {
  const rows = useWorkout(store => store.rows);
  const recent = useMemo(() => recentWorkouts(rows), [rows]);
  const { details } = useWorkoutDetails(recent);
  const times = useMemo(() => lastTimes(details), [details]);
  return { recent, times };
}
