import { useFocusEffect } from 'expo-router';
import { useCallback, useMemo } from 'react';

import { coachAthletes } from '@/coach/list/coachAthletesStore';
import { useAskingAgain } from '@/coach/list/useAskingAgain';
import { useStore } from '@/foundation/store/useStore';
import { onForeground } from '@/platform/appState';
import type { CoachAthleteRow } from '@/records/operationTypes';
import { useVandelorix } from '@/session/useVandelorix';

export interface KnownAthlete {
  /** Undefined until the server has told of the athletes; null when it has none of this one. */
  row: CoachAthleteRow | null | undefined;
  /** Workouts that the coach hasn't seen. */
  unseen: ReadonlySet<string>;
  /** The last request got no answer. */
  failed: boolean;
  /** When the server's answer with this row came. */
  knownAt: number | null;
  ask: () => void;
}

/** The athlete's line of the coach's list, asked for anew whenever the screen comes into sight. */
export function useAthleteRow(id: string): KnownAthlete {
  const userId = useVandelorix(({ session }) => session?.user.id);
  const snapshot = useStore(coachAthletes.store, memory =>
    memory.userId === userId ? memory.snapshot : null,
  );
  const failed = useStore(coachAthletes.store, memory => memory.userId === userId && memory.failed);
  const ask = useCallback(() => {
    if (userId) void coachAthletes.load(userId, true);
  }, [userId]);
  useFocusEffect(
    useCallback(() => {
      ask();
      return onForeground(ask);
    }, [ask]),
  );

  useAskingAgain(failed, ask);

  const row = snapshot && (snapshot.items.find(item => item.profile_id === id) ?? null);
  const unseen = useMemo(() => new Set(row?.unviewed_workout_ids), [row]);
  const knownAt = row && snapshot ? snapshot.at : null;
  return { row: snapshot ? row : undefined, unseen, failed, knownAt, ask };
}
