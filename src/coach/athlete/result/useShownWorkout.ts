import { useFocusEffect } from 'expo-router';
import { useCallback, useEffect, useRef, useState } from 'react';

import { markViewedCoachWorkoutsWorkoutIdViewedPost } from '@/api/operations';
import { athletesChanged, coachAthletes } from '@/coach/list/coachAthletesStore';
import { useAskingAgain } from '@/coach/list/useAskingAgain';
import { useWorkout } from '@/engine/useWorkout';
import { FIRST_STEPS_KEYS } from '@/hints/firstSteps';
import { markHintShown } from '@/hints/hintStore';
import type { WorkoutDetail } from '@/records/workoutRecords';
import { useVandelorix } from '@/session/useVandelorix';

/** The workout, read anew whenever the screen comes back into sight. A finished one so counts as seen. */
export function useShownWorkout(id: string) {
  const ensureLoaded = useVandelorix(session => session.ensureLoaded);
  const userId = useVandelorix(({ session }) => session?.user.id);
  const ready = useWorkout(store => store.ready);
  const fetchWorkout = useWorkout(store => store.fetchWorkout);
  const [workout, setWorkout] = useState<WorkoutDetail | null>(null);
  const [failed, setFailed] = useState(false);
  const isWaiting = useWorkout(store => store.coachQueue.some(entry => entry.id === id));
  useEffect(ensureLoaded, [ensureLoaded]);

  const markSeen = useCallback(() => {
    markHintShown(FIRST_STEPS_KEYS.coachViewed);
    markViewedCoachWorkoutsWorkoutIdViewedPost(id)
      .then(() => {
        athletesChanged();
        // The list may stand beside this screen.
        if (userId) void coachAthletes.load(userId);
      })
      .catch(() => undefined); // It stays new until the next look.
  }, [id, userId]);

  const load = useCallback(() => {
    if (!id || !ready) return undefined;
    let dropped = false;
    fetchWorkout(id).then(
      found => {
        if (dropped) return;
        setWorkout(found);
        if (found.status === 'done') markSeen();
      },
      () => !dropped && setFailed(true),
    );
    return () => void (dropped = true);
  }, [id, ready, fetchWorkout, markSeen]);
  useFocusEffect(load);
  const isMissing = failed && !workout;
  useAskingAgain(isMissing, load);

  const hasWaited = useRef(isWaiting);
  useEffect(() => {
    const isSent = hasWaited.current && !isWaiting;
    hasWaited.current = isWaiting;
    if (!isSent) return;
    // The server keeps a comment from another phone beside the one that was sent.
    const show = (found: WorkoutDetail) => setWorkout(now => (now?.id === found.id ? found : now));
    fetchWorkout(id).then(show, () => undefined);
  }, [isWaiting, id, fetchWorkout]);

  return { workout, setWorkout, failed: isMissing || !id };
}
