import { useMemo } from 'react';

import { CHART_MAX_REQUESTS } from '@/body/training/workoutWindow';
import { useWorkout } from '@/engine/useWorkout';
import { useUnfinished } from '@/foundation/ui/Together';
import type { WorkoutListItem } from '@/records/workoutRecords';
import { groupSummary } from '@/training-data/strength';
import { useWorkoutDetails } from '@/training-data/useWorkoutDetails';

/** What was trained by body group, once all of these workouts are loaded. */
export function useGroupTotals(workouts: readonly WorkoutListItem[]) {
  const catalogById = useWorkout(store => store.catalogById);
  const tooMany = workouts.length > CHART_MAX_REQUESTS;
  const { details, loading, complete } = useWorkoutDetails(tooMany ? null : workouts);
  useUnfinished(loading);
  const totals = useMemo(
    () => (complete && !tooMany ? groupSummary(details, catalogById) : null),
    [details, catalogById, complete, tooMany],
  );
  return { totals, tooMany, loading };
}
