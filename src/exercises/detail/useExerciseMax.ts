import { useMemo, useState } from 'react';

import { useWorkout } from '@/engine/useWorkout';
import { currentMax, exerciseState, historyRows, maxPoints } from '@/exercises/detail/oneRmHistory';
import { useVandelorix } from '@/session/useVandelorix';
import { type ExerciseSession, growthOf, windowStart } from '@/training-data/strength';
import { useOneRmHistories, useStrengthSessions } from '@/training-data/useWorkoutDetails';

const NONE: readonly ExerciseSession[] = [];

/** How strong the selected diary is in one exercise, and how that came about. */
export function useExerciseMax(id: string) {
  const workouts = useWorkout(store => store.history);
  const catalogById = useWorkout(store => store.catalogById);
  const oneRms = useWorkout(store => store.oneRms);
  const diaryId = useVandelorix(session => session.selectedProfile?.id ?? null);
  const [since] = useState(() => windowStart());
  const ids = useMemo(() => [id], [id]);

  const { sessions: all, loading, complete } = useStrengthSessions(workouts, catalogById);
  const sessions = all.get(id) ?? NONE;
  const { [id]: history } = useOneRmHistories(diaryId, ids, oneRms).histories;
  const stored = oneRms[id];

  return useMemo(() => {
    const points = maxPoints(sessions, history, since);
    const growth = growthOf(history, since);
    return {
      sessions,
      history,
      loading,
      /** Some workouts have not come, so nothing can be said of their sets. */
      failed: !loading && !complete,
      points,
      rows: historyRows(points, history, since),
      current: currentMax(history, sessions, stored),
      state: exerciseState(points, history, sessions),
      growth: growth?.baseline ? growth : null,
      best: sessions.reduce<ExerciseSession | null>(
        (best, session) => (best && best.best >= session.best ? best : session),
        null,
      ),
    };
  }, [sessions, history, since, stored, loading, complete]);
}

export type ExerciseMax = ReturnType<typeof useExerciseMax>;
