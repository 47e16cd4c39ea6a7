import { useEffect, useState } from 'react';

import { endedByOthers } from '@/engine/coachLead';
import { useWorkout } from '@/engine/useWorkout';
import type { WorkoutListItem } from '@/records/workoutRecords';
import { useVandelorix } from '@/session/useVandelorix';

const POLL_MS = 10_000;

/** A workout that a coach had led here and that the athlete records again or has finished. */
export function useWatchedWorkout(activeId: string | undefined): WorkoutListItem | null {
  const [seenId, setSeenId] = useState(activeId);
  if (activeId && activeId !== seenId) setSeenId(activeId);
  const diaryId = useVandelorix(session => session.selectedProfile?.id);
  const led = useVandelorix(({ selectedProfile }) => selectedProfile?.relationship === 'coach');
  const userId = useVandelorix(({ session }) => session?.user.id);
  const refreshHistory = useWorkout(store => store.refreshHistory);
  const polls = led && seenId !== undefined;

  useEffect(() => {
    if (!polls) return undefined;
    const timer = setInterval(() => void refreshHistory(), POLL_MS);
    return () => clearInterval(timer);
  }, [polls, refreshHistory]);

  return useWorkout(store => {
    const row = polls ? store.history?.find(({ id }) => id === seenId) : undefined;
    if (row?.profile_id !== diaryId) return null;
    const isRunning = row?.status === 'in_progress' && row.lead?.coach === false;
    return row && (isRunning || endedByOthers(row, userId)) ? row : null;
  });
}
