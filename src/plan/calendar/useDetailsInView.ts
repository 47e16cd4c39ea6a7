import { useEffect, useMemo, useState } from 'react';

import type { WorkoutDetail, WorkoutListItem } from '@/records/workoutRecords';
import { useWorkoutDetails } from '@/training-data/useWorkoutDetails';
import { cachedWorkout } from '@/training-data/workoutDetailsStore';

/** A month that is only swiped past needs no details. */
const STILL_MS = 400;

type Workouts = readonly WorkoutListItem[];

/** The whole workouts behind the calendar, as far as they are loaded; the selected day's come first. */
export function useDetailsInView(inView: Workouts, ofDay: Workouts) {
  const day = useWorkoutDetails(ofDay);
  const period = useWorkoutDetails(useStill(inView));

  return useMemo(() => {
    const details = inView.flatMap(item => cachedWorkout(item) ?? []);
    return { details, records: recordsOf(details) };
    // oxlint-disable-next-line react/exhaustive-deps -- they tell that the cache has got more
  }, [inView, day.details, period.details]);
}

const recordsOf = (details: readonly WorkoutDetail[]): ReadonlySet<string> =>
  new Set(details.filter(hasRecord).map(({ id }) => id));

const hasRecord = ({ exercises }: WorkoutDetail) =>
  exercises?.some(({ sets }) => sets?.some(set => set.completed_at && set.is_record)) ?? false;

function useStill<T>(value: T): T {
  const [still, setStill] = useState(value);
  useEffect(() => {
    if (still === value) return;
    const timer = setTimeout(() => setStill(value), STILL_MS);
    return () => clearTimeout(timer);
  }, [still, value]);
  return still;
}
