import { useMemo } from 'react';

import { type WeekAxis, weeklyVolumes } from '@/body/training/chart/weekAxis';
import { CHART_MAX_REQUESTS, workoutsIn } from '@/body/training/workoutWindow';
import { useWorkout } from '@/engine/useWorkout';
import type { WorkoutListItem } from '@/records/workoutRecords';
import { useWorkoutDetails } from '@/training-data/useWorkoutDetails';

/** What was lifted in each week of the axis, once all of its workouts are loaded. */
export function useWeeklyVolumes(done: readonly WorkoutListItem[], axis: WeekAxis | null) {
  const catalogById = useWorkout(store => store.catalogById);
  const workouts = useMemo(() => (axis ? workoutsIn(done, axis.t0, Infinity) : []), [done, axis]);
  const tooMany = workouts.length > CHART_MAX_REQUESTS;
  const { details, complete } = useWorkoutDetails(tooMany ? null : workouts);
  const volumes = useMemo(
    () => (axis && complete && !tooMany ? weeklyVolumes(details, axis, catalogById) : null),
    [axis, complete, tooMany, details, catalogById],
  );
  return { volumes, tooMany };
}
