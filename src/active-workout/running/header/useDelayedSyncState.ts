import { useEffect, useState } from 'react';

import { useWorkout } from '@/engine/useWorkout';
import type { SyncState } from '@/records/workoutTypes';

const QUICK_MS = 1000;

/** The state of saving. A quick one changes nothing on the screen: it follows nearly every tick. */
export function useDelayedSyncState(): SyncState {
  const state = useWorkout(store => store.syncState);
  const [shown, setShown] = useState(state);
  if (state !== 'syncing' && state !== shown) setShown(state);
  useEffect(() => {
    if (state !== 'syncing') return undefined;
    const timer = setTimeout(() => setShown(state), QUICK_MS);
    return () => clearTimeout(timer);
  }, [state]);
  return shown;
}
