import { useEffect } from 'react';

import { isForeign } from '@/coach/frame/diaryScope';
import { doneSetCount, isEndedByOthers, nextLed, totalSetCount } from '@/engine/coachLead';
import { getLed, setLed, setEndedLed } from '@/engine/ledWorkoutStore';
import { useWorkout, useWorkoutStore } from '@/engine/useWorkout';
import type { WorkoutStore } from '@/records/workoutTypes';
import { useVandelorix } from '@/session/useVandelorix';

/** Remembers the athlete's workout that runs on this phone, wherever in the app the coach goes. */
export function LedWorkoutTracker() {
  const profile = useVandelorix(session => session.selectedProfile);
  const userId = useVandelorix(({ session }) => session?.user.id);
  const foreign = isForeign(profile, userId);
  const profileId = profile?.id ?? null;
  const name = profile?.display_name ?? '';
  // A diary that has just been selected takes a moment to be read.
  const led = ({ diary, active }: WorkoutStore) => (foreign && diary === profileId ? active : null);
  const activeId = useWorkout(store => led(store)?.id ?? null);
  const loaded = useWorkout(
    ({ diary, active, history }) => diary === profileId && Boolean(active ?? history),
  );
  const done = useWorkout(store => doneSetCount(led(store)));
  const total = useWorkout(store => totalSetCount(led(store)));
  const workouts = useWorkoutStore();

  useEffect(() => {
    const before = getLed();
    const next = nextLed(before, { foreign, profileId, name, activeId, loaded, done, total });
    setLed(next);
    if (!before || next) return;
    const left = workouts.get().history?.find(({ id }) => id === before.workoutId);
    if (isEndedByOthers(left, userId)) setEndedLed(before.workoutId);
  }, [foreign, profileId, name, activeId, loaded, done, total, userId, workouts]);
  return null;
}
