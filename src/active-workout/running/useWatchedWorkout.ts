import { useEffect, useState } from 'react';

import { useWorkout } from '@/engine/useWorkout';
import type { WorkoutListItem } from '@/records/workoutRecords';
import { useVandelorix } from '@/session/useVandelorix';

const POLL_MS = 10_000;

/** A workout that a coach had led here and that the athlete records again. */
export function useWatchedWorkout(activeId: string | undefined): WorkoutListItem | null {
  const [seenId, setSeenId] = useState(activeId);
  if (activeId && activeId !== seenId) setSeenId(activeId);
  const diaryId = useVandelorix(session => session.selectedProfile?.id);
  const led = useVandelorix(({ selectedProfile }) => selectedProfile?.relationship === 'coach');
  const refreshHistory = useWorkout(store => store.refreshHistory);
  const polls = led && seenId !== undefined;

  useEffect(() => {
    if (!polls) return undefined;
    const timer = setInterval(() => void refreshHistory(), POLL_MS);
    return () => clearInterval(timer);
  }, [polls, refreshHistory]);

  return useWorkout(store => {
    const row = polls ? store.history.find(({ id }) => id === seenId) : undefined;
    const isWatched =
      row?.profile_id === diaryId && row?.status === 'in_progress' && row.lead?.coach === false;
    return row && isWatched ? row : null;
  });
}
