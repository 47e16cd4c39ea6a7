import { useRouter } from 'expo-router';
import { useEffect, useRef } from 'react';

import { notifyCoachFinished } from '@/coach/coachFinishStore';
import { doneSetCount } from '@/engine/coachLead';
import { getLed, setLed } from '@/engine/ledWorkoutStore';
import { useWorkout, useWorkoutStore } from '@/engine/useWorkout';
import { dayKey } from '@/foundation/language/days';
import { useOpenSection } from '@/navigation/useOpenSection';
import type { Profile } from '@/records/accountRecords';

/** What the address asks for besides the athlete. */
export interface RequestedAction {
  /** To go back to the workout that the coach leads. */
  resume: boolean;
  /** To end it. */
  finish: boolean;
  /** To plan a workout for today. */
  assign: boolean;
}

/**
 * Done once, when the diary has been read: a workout that is started later on this screen must not
 * be ended by an old address.
 */
export function useRunRequestedAction(
  { id, display_name: name }: Profile,
  { resume, finish, assign }: RequestedAction,
  isOpen: boolean,
) {
  const router = useRouter();
  const openSection = useOpenSection();
  const store = useWorkoutStore();
  const canEdit = useWorkout(({ canEdit: may }) => may);
  const done = useRef(false);

  useEffect(() => {
    if (!isOpen || done.current) return;
    done.current = true;
    const workouts = store.get();
    const led = workouts.active?.profile_id === id ? workouts.active : null;
    if (led && finish) {
      // Counted as in the question, which has promised to end or to cancel it.
      if (doneSetCount(led)) {
        notifyCoachFinished({ profileId: id, workoutId: led.id, name });
        workouts.finish();
      } else {
        workouts.discard();
      }
      openSection('workout');
    } else if (finish) {
      // Somebody else has ended it or records it now.
      if (getLed()?.profileId === id) setLed(null);
      openSection('workout');
    } else if (led && resume) {
      router.push('/active-workout');
    } else if (assign && canEdit) {
      router.push(`/athlete-assign?date=${dayKey(new Date())}`);
    }
  }, [store, isOpen, id, name, resume, finish, assign, canEdit, router, openSection]);
}
