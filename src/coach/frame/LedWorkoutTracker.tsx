import { useEffect } from 'react';

import { isForeign } from '@/coach/frame/diaryScope';
import { nextLed } from '@/engine/coachLead';
import { getLed, setLed } from '@/engine/ledWorkoutStore';
import { useWorkout } from '@/engine/useWorkout';
import type { LocalWorkout, WorkoutStore } from '@/records/workoutTypes';
import { useVandelorix } from '@/session/useVandelorix';
import { isWarmup, allPlannedSets } from '@/training-data/workout/localWorkout';

const doneSets = (workout: LocalWorkout | null) =>
  workout?.exercises.flatMap(entry => entry.sets).filter(set => set.completed_at && !isWarmup(set))
    .length;

const allSets = (workout: LocalWorkout | null) => workout && allPlannedSets(workout.exercises);

/** Remembers the athlete's workout that runs on this phone, wherever in the app the coach goes. */
export function LedWorkoutTracker() {
  const profile = useVandelorix(session => session.selectedProfile);
  const userId = useVandelorix(({ session }) => session?.user.id);
  const foreign = isForeign(profile, userId);
  const profileId = profile?.id ?? null;
  const name = profile?.display_name ?? '';
  const own = ({ active }: WorkoutStore) => (active?.profile_id === profileId ? active : null);
  const activeId = useWorkout(store => own(store)?.id ?? null);
  const loaded = useWorkout(store => (store.active ? own(store) !== null : store.historyLoaded));
  const done = useWorkout(store => (foreign ? doneSets(own(store)) : undefined));
  const total = useWorkout(store => (foreign ? allSets(own(store)) : undefined));

  useEffect(() => {
    setLed(nextLed(getLed(), { foreign, profileId, name, activeId, loaded, done, total }));
  }, [foreign, profileId, name, activeId, loaded, done, total]);
  return null;
}
