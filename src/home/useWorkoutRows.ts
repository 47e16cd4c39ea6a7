import type { Href } from 'expo-router';
import { useMemo } from 'react';

import type { WorkoutRow } from '@/home/week/WeekHistory';
import type { WorkoutListItem } from '@/records/workoutRecords';
import type { WorkoutGlance } from '@/training-data/weekGlance';
import type { Opening } from '@/workout-ui/useOpening';

/** The workouts as rows or tiles, each of which opens its own. */
export function useWorkoutRows(
  items: readonly WorkoutListItem[],
  glances: ReadonlyMap<string, WorkoutGlance>,
  { opened, run }: Opening,
  action: (id: string) => Promise<void>,
  path: Href,
): WorkoutRow[] {
  return useMemo(
    () =>
      items.map(item => ({
        item,
        glance: glances.get(item.id),
        opened,
        onPress: () => run(item.id, action, path),
      })),
    [items, glances, opened, run, action, path],
  );
}
