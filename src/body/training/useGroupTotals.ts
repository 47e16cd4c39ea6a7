import { useMemo } from 'react';

import { type WeekAxis, weeklyVolumes } from '@/body/training/chart/weekAxis';
import { CHART_MAX_REQUESTS, workoutsIn } from '@/body/training/workoutWindow';
import { useWorkout } from '@/engine/useWorkout';
import { useGroupLoading } from '@/foundation/ui/AllLoadedBoundary';
import type { WorkoutListItem } from '@/records/workoutRecords';
import { groupSummary } from '@/training-data/strength';
import { useWorkoutDetails } from '@/training-data/useWorkoutDetails';

/** The whole workouts; null until all of them are loaded. */
function useWholeWorkouts(workouts: readonly WorkoutListItem[]) {
  const tooMany = workouts.length > CHART_MAX_REQUESTS;
  const { details, loading, complete } = useWorkoutDetails(tooMany ? null : workouts);
  return { whole: complete && !tooMany ? details : null, tooMany, loading };
}

/** What was trained by body group, once all of these workouts are loaded. */
export function useGroupTotals(workouts: readonly WorkoutListItem[]) {
  const catalogById = useWorkout(store => store.catalogById);
  const { whole, tooMany, loading } = useWholeWorkouts(workouts);
  useGroupLoading(loading);
  const totals = useMemo(() => whole && groupSummary(whole, catalogById), [whole, catalogById]);
  return { totals, tooMany, loading };
}

/** What was lifted in each week of the axis, once all of its workouts are loaded. */
export function useWeeklyVolumes(done: readonly WorkoutListItem[], axis: WeekAxis | null) {
  const catalogById = useWorkout(store => store.catalogById);
  const { whole, tooMany } = useWholeWorkouts(axis ? workoutsIn(done, axis.t0, Infinity) : []);
  const volumes = useMemo(
    () => axis && whole && weeklyVolumes(whole, axis, catalogById),
    [axis, whole, catalogById],
  );
  return { volumes, tooMany };
}
