import { useEffect, useMemo } from 'react';

import { useCoachAthletes } from '@/coach/list/useCoachAthletes';
import { useOnScreenReturn } from '@/foundation/useOnScreenReturn';
import type { CoachAthleteRow } from '@/records/operationTypes';
import { useVandelorix } from '@/session/useVandelorix';

export interface AthleteRowState {
  /** Undefined until the server has told of the athletes; null when it has none of this one. */
  row: CoachAthleteRow | null | undefined;
  /** Workouts that the coach hasn't seen. */
  unseen: ReadonlySet<string>;
  /** The last request brought no list, and why. */
  failed: boolean;
  trouble: string;
  /** When the server's answer with this row came. */
  knownAt: number | null;
  ask: () => void;
}

/** The athlete's line of the coach's list, asked for anew whenever the screen comes into sight. */
export function useAthleteRow(id: string): AthleteRowState {
  const userId = useVandelorix(({ session }) => session?.user.id);
  const { items, at, status, trouble, reload: ask } = useCoachAthletes(userId);
  useEffect(() => void ask(), [ask]);
  useOnScreenReturn(ask);

  const row = items ? (items.find(item => item.profile_id === id) ?? null) : undefined;
  const unseen = useMemo(() => new Set(row?.unviewed_workout_ids), [row]);
  const failed = status === 'offline' || status === 'error';
  return { row, unseen, failed, trouble, knownAt: row ? at : null, ask };
}
