import { useCallback, useMemo } from 'react';

import {
  coachAthletes,
  type CoachAthletesMemory,
  type CoachAthletesSnapshot,
} from '@/coach/list/coachAthletesStore';
import { useStore } from '@/foundation/store/useStore';
import { useToday } from '@/foundation/useToday';

export interface CoachAthletesState {
  items: CoachAthletesSnapshot['items'] | null;
  /** Day key that the rows are read against. */
  today: string;
  status: 'loading' | 'ready' | 'offline' | 'error';
  /** When the shown rows were fetched, if the server doesn't answer now. */
  shownAt: number | null;
  load: (force?: boolean) => Promise<void>;
}

const whole = (memory: CoachAthletesMemory) => memory;

/** `userId` is the signed-in account; before it is known nothing is asked. */
export function useCoachAthletes(userId: string | null | undefined): CoachAthletesState {
  const memory = useStore(coachAthletes.store, whole);
  const day = useToday();
  const load = useCallback(
    async (force = false) => {
      if (userId) await coachAthletes.load(userId, force);
    },
    [userId],
  );
  return useMemo(() => {
    const isMine = Boolean(userId) && memory.userId === userId;
    const snapshot = isMine ? memory.snapshot : null;
    const failed = isMine && memory.failed;
    return {
      items: snapshot?.items ?? null,
      today: snapshot?.today ?? day,
      status: statusOf(snapshot, failed),
      shownAt: failed && snapshot ? snapshot.at : null,
      load,
    };
  }, [memory, userId, day, load]);
}

function statusOf(snapshot: CoachAthletesSnapshot | null, failed: boolean) {
  if (snapshot) return failed ? 'offline' : 'ready';
  return failed ? 'error' : 'loading';
}
