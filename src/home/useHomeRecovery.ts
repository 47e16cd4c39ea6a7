import { useMemo } from 'react';

import { useWorkout } from '@/engine/useWorkout';
import { recoverySummary, type RecoverySummary } from '@/training-data/readiness';
import { useRecentRecovery } from '@/training-data/useWorkoutDetails';

export interface HomeRecovery {
  /** The muscles' recovery can be shown. */
  known: boolean;
  /** The workouts that it needs did not load. */
  failed: boolean;
  summary: RecoverySummary;
}

interface LoadedRecovery {
  rows: readonly unknown[];
  complete: boolean;
  failed: boolean;
  empty: boolean;
}

/** Recovery is shown as soon as some of the workouts are loaded. */
export function recoveryState(
  enabled: boolean,
  { rows, complete, failed, empty }: LoadedRecovery,
): { known: boolean; failed: boolean } {
  const known = enabled && (empty || complete || rows.length > 0);
  return { known, failed: enabled && !known && failed };
}

/** `enabled` once the diary has a finished workout. */
export function useHomeRecovery(enabled: boolean): HomeRecovery {
  const history = useWorkout(store => store.history);
  const catalogById = useWorkout(store => store.catalogById);
  const recovery = useRecentRecovery(history, catalogById);
  const summary = useMemo(() => recoverySummary(recovery.rows), [recovery.rows]);
  const { known, failed } = recoveryState(enabled, recovery);
  return useMemo(() => ({ known, failed, summary }), [known, failed, summary]);
}
