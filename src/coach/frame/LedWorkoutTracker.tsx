import { useEffect } from 'react';

import { isForeign } from '@/coach/frame/diaryScope';
import { nextLed } from '@/engine/coachLead';
import { getLed, setLed } from '@/engine/ledWorkoutStore';
import { useWorkout } from '@/engine/useWorkout';
import { useVandelorix } from '@/session/useVandelorix';
import { isWarmup, plannedSets } from '@/training-data/workout/localWorkout';

/** Remembers the athlete's workout that runs on this phone, wherever in the app the coach goes. */
export function LedWorkoutTracker() {
  const profile = useVandelorix(session => session.selectedProfile);
  const userId = useVandelorix(({ session }) => session?.user.id);
  const running = useWorkout(store => store.active);
  const historyLoaded = useWorkout(store => store.historyLoaded);

  const foreign = isForeign(profile, userId);
  const profileId = profile?.id ?? null;
  const name = profile?.display_name ?? '';
  const active = running?.profile_id === profileId ? running : null;
  const activeId = active?.id ?? null;
  const loaded = running ? active !== null : historyLoaded;
  const sets = foreign ? active?.exercises.flatMap(entry => entry.sets) : undefined;
  const done = sets?.filter(set => set.completed_at && !isWarmup(set)).length;
  const total = foreign
    ? active?.exercises.reduce((sum, entry) => sum + plannedSets(entry), 0)
    : undefined;

  useEffect(() => {
    setLed(nextLed(getLed(), { foreign, profileId, name, activeId, loaded, done, total }));
  }, [foreign, profileId, name, activeId, loaded, done, total]);
  return null;
}
