import { useEffect, useReducer, useState } from 'react';

import { useWorkout } from '@/engine/useWorkout';
import type { LocalWorkout } from '@/records/workoutTypes';
import { fromServer } from '@/training-data/workout/serverWorkout';

/** The planned workout that the address asks for. Once found it stays, whatever the diary learns later. */
export function useOpenedPlan(id: string | null) {
  const ready = useWorkout(store => store.ready);
  const fetchWorkout = useWorkout(store => store.fetchWorkout);
  const [opened, setOpened] = useState<LocalWorkout | null>(null);
  const [failed, setFailed] = useState(false);
  const [attempt, again] = useReducer((count: number) => count + 1, 0);
  const isMissing = id !== null && opened?.id !== id;

  useEffect(() => {
    // Before the diary is read from the phone, a plan that waits for its upload can't be found.
    if (!isMissing || !ready) return;
    let isLatest = true;
    fetchWorkout(id).then(
      detail => isLatest && setOpened(fromServer(detail)),
      () => isLatest && setFailed(true),
    );
    return () => {
      isLatest = false;
    };
  }, [id, isMissing, ready, attempt, fetchWorkout]);

  function retry() {
    setFailed(false);
    again();
  }

  return { opened: isMissing ? null : opened, isMissing, failed, retry };
}
