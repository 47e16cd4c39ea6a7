import { useContext } from 'react';

import { WorkoutContext } from '@/engine/useWorkout';
import { createStore } from '@/foundation/store/store';
import { useStore } from '@/foundation/store/useStore';
import type { WorkoutStore } from '@/records/workoutTypes';

const NO_WORKOUT = createStore({ active: null } as WorkoutStore);

/** Whether a set is done. Its row is drawn a moment after the tick; the running workout knows at once. */
export function useIsSetDone(setId: string, drawn: boolean): boolean {
  const store = useContext(WorkoutContext) ?? NO_WORKOUT;
  return useStore(store, now => isDone(now, setId)) ?? drawn;
}

/** Null for a set of another workout. */
function isDone({ active }: WorkoutStore, setId: string): boolean | null {
  for (const entry of active?.exercises ?? []) {
    const set = entry.sets.find(({ id }) => id === setId);
    if (set) return Boolean(set.completed_at);
  }
  return null;
}
