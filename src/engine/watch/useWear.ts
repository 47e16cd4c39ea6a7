import { useEffect, useState } from 'react';

import { workoutStorage } from '@/engine/sync/workoutStorageStore';
import { pulseTraceStore } from '@/engine/watch/pulseTraceStore';
import { createWearBridge } from '@/engine/watch/wearService';
import { connection, selection, wear } from '@/engine/watch/wearStore';
import { weightStepsStore } from '@/engine/weightStepsStore';
import type { Store } from '@/foundation/store/store';
import type { WorkoutStore } from '@/records/workoutTypes';

/** Connects the watch with the workout store. `allowed`: the signed-in user's own diary is open. */
export function useWear(store: Store<WorkoutStore>, diaryId: string | null, allowed: boolean) {
  const [bridge] = useState(() => wear && bridgeTo(wear, store));
  useEffect(() => bridge?.start(), [bridge]);
  useEffect(() => {
    bridge?.follow(diaryId, allowed);
    if (bridge && diaryId) void weightStepsStore.load(diaryId);
  }, [bridge, diaryId, allowed]);
}

function bridgeTo(native: NonNullable<typeof wear>, store: Store<WorkoutStore>) {
  return createWearBridge({
    native,
    store,
    storage: workoutStorage,
    pulse: pulseTraceStore,
    stepOf: (diaryId, exerciseId) =>
      weightStepsStore.store.get()[diaryId]?.shown[exerciseId] ?? null,
    connection,
    selection,
    now: () => Date.now(),
    every(ms, task) {
      const timer = setInterval(task, ms);
      return () => clearInterval(timer);
    },
  });
}
