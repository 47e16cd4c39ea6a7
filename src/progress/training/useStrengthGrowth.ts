import { useMemo } from 'react';

import { useWorkout } from '@/engine/useWorkout';
import { useGroupLoading } from '@/foundation/ui/AllLoadedBoundary';
import { strengthGrowthRows } from '@/progress/training/strengthGrowth';
import { useVandelorix } from '@/session/useVandelorix';
import { strengthCandidates, windowStart } from '@/training-data/strength';
import { useOneRmHistories, useStrengthSessions } from '@/training-data/useWorkoutDetails';

/** The strength of the selected diary's exercises over the last eight weeks. */
export function useStrengthGrowth() {
  const history = useWorkout(store => store.history);
  const catalogById = useWorkout(store => store.catalogById);
  const oneRms = useWorkout(store => store.oneRms);
  const versions = useWorkout(store => store.oneRmVersions);
  const profileId = useVandelorix(session => session.selectedProfile?.id ?? null);

  const {
    sessions,
    loading: reading,
    complete,
    isWhole,
    empty,
  } = useStrengthSessions(history, catalogById);
  const candidates = useMemo(
    () => strengthCandidates(sessions, oneRms, Infinity, isWhole),
    [sessions, oneRms, isWhole],
  );
  const { earned: histories, loading: asking } = useOneRmHistories(
    profileId,
    candidates,
    oneRms,
    versions,
  );
  const rows = useMemo(
    () =>
      strengthGrowthRows({ sessions, histories, oneRms, catalogById }, windowStart(), candidates),
    [sessions, histories, oneRms, catalogById, candidates],
  );
  const loading = reading || asking;
  useGroupLoading(loading);
  /** Too little is known to say that nothing has grown. */
  const failed = !loading && !(complete && candidates.every(id => histories[id]));
  return {
    rows,
    loading,
    failed,
    /** No workout in these weeks. */
    empty,
    /** How many exercises may have grown. */
    candidates: candidates.length,
    sessions,
    oneRms,
    catalogById,
  };
}
