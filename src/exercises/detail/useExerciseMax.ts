import { useState } from 'react';

import { useWorkout } from '@/engine/useWorkout';
import { currentMax, exerciseState, historyRows, maxPoints } from '@/exercises/detail/oneRmHistory';
import { useVandelorix } from '@/session/useVandelorix';
import { type ExerciseSession, growthOf, windowStart } from '@/training-data/strength';
import { useOneRmHistories, useStrengthSessions } from '@/training-data/useWorkoutDetails';

/** How strong the selected diary is in one exercise, and how that came about. */
export function useExerciseMax(id: string) {
  const workouts = useWorkout(store => store.history);
  const catalogById = useWorkout(store => store.catalogById);
  const oneRms = useWorkout(store => store.oneRms);
  const stored = oneRms[id];
  const versions = useWorkout(store => store.oneRmVersions);
  const diaryId = useVandelorix(session => session.selectedProfile?.id ?? null);
  const [since] = useState(() => windowStart());

  const { sessions: all, loading: reading, complete } = useStrengthSessions(workouts, catalogById);
  const sessions = all.get(id) ?? [];
  const { histories, earned, loading: asking } = useOneRmHistories(diaryId, [id], oneRms, versions);
  const history = histories[id];
  const loading = reading || asking;

  const found = maxPoints(sessions, history, since);
  // No record is marked while workouts are loading, because one of them may be higher.
  const points = loading ? found.map(point => ({ ...point, record: false })) : found;
  const growth = growthOf(earned[id], since);
  return {
    /** Sets tell a maximum; in a pull-up or a plank it can only be typed in. */
    isComputed: catalogById.get(id)?.kind === 'weight_reps',
    sessions,
    history,
    loading,
    /** There is a maximum, but not all about it is known yet. */
    isComing: loading && stored != null,
    /** Some workouts could not be loaded, so nothing can be said of their sets. */
    failed: !loading && !complete,
    points,
    rows: historyRows(points, history, since),
    // Null until the history is loaded, because only that tells whether the maximum was typed in by
    // hand.
    current: asking && !history ? null : currentMax(history, sessions, stored),
    state: exerciseState(points, history, sessions),
    growth: growth?.baseline ? growth : null,
    best: loading ? null : bestOf(sessions),
  };
}

const bestOf = (sessions: readonly ExerciseSession[]) =>
  sessions.reduce<ExerciseSession | null>(
    (best, session) => (best && best.best >= session.best ? best : session),
    null,
  );

export type ExerciseMax = ReturnType<typeof useExerciseMax>;
