import { useMemo } from 'react';

import { useWorkout } from '@/engine/useWorkout';
import { recoverySummary } from '@/training-data/readiness';
import { useRecentRecovery } from '@/training-data/useWorkoutDetails';

export type HomeRecovery = ReturnType<typeof useHomeRecovery>;

type LoadedRecovery = Pick<
  ReturnType<typeof useRecentRecovery>,
  'rows' | 'complete' | 'failed' | 'empty'
>;

/**
 * Recovery is shown as soon as some of the workouts are loaded; `failed` when those that it needs
 * did not load.
 */
export function recoveryState(
  enabled: boolean,
  { rows, complete, failed, empty }: LoadedRecovery,
): { known: boolean; failed: boolean } {
  const known = enabled && (empty || complete || rows.length > 0);
  return { known, failed: enabled && !known && failed };
}

/** `enabled` once the diary has a finished workout. */
export function useHomeRecovery(enabled: boolean) {
  const history = useWorkout(store => store.history);
  const catalogById = useWorkout(store => store.catalogById);
  const recovery = useRecentRecovery(history, catalogById);
  const summary = useMemo(() => recoverySummary(recovery.rows), [recovery.rows]);
  return { ...recoveryState(enabled, recovery), summary };
}
