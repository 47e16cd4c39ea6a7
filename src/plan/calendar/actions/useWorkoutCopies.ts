import { useEffect, useRef, useState } from 'react';

import { useWorkout } from '@/engine/useWorkout';
import { dayKey } from '@/foundation/language/days';
import { workoutDay } from '@/foundation/language/planDays';
import { messageOf } from '@/foundation/store/failures';
import { type CopyContent, copyForAthlete, copyTrainingPlan, setsForCopy } from '@/plan/copyPlan';
import type { WorkoutDetail, WorkoutListItem } from '@/records/workoutRecords';
import { useVandelorix } from '@/session/useVandelorix';
import { loadWorkout } from '@/training-data/workoutDetailsStore';

const NOT_COPIED = 'Не удалось скопировать тренировку. Проверьте связь';
const NOTHING_TO_COPY = 'В этой тренировке нет упражнений';

interface Held {
  /** The diary in which workouts are copied; null where nothing may be changed. */
  diary: string | null;
  copied: WorkoutDetail | null;
  copying: boolean;
  /** The day for which is being asked what to paste. */
  pasteDay: string | null;
}

const nothingIn = (diary: string | null): Held => ({
  diary,
  copied: null,
  copying: false,
  pasteDay: null,
});

/** Today and later days take a copy, but not the day on which the workout stands already. */
function takes(day: string | null, copied: WorkoutDetail | null): boolean {
  return copied !== null && day !== null && day >= dayKey(new Date()) && day !== workoutDay(copied);
}

/** Copies a workout of the open diary and pastes it as a plan; `tell` says why that failed. */
export function useWorkoutCopies(diary: string | null, tell: (failure: string) => void) {
  const savePlan = useWorkout(store => store.savePlan);
  const templates = useWorkout(store => store.templates);
  const byCoach = useVandelorix(session => session.selectedProfile?.relationship === 'coach');
  const [known, setHeld] = useState(() => nothingIn(diary));
  const held = known.diary === diary ? known : nothingIn(diary);
  if (held !== known) setHeld(held);

  const request = useRef({});
  useEffect(
    () => () => {
      request.current = {}; // Answers that are still to come belong to the diary before.
    },
    [diary],
  );
  const pasted = useRef(false);
  const { copied, copying, pasteDay } = held;

  return {
    copied,
    copying,
    pasteDay: takes(pasteDay, copied) ? pasteDay : null,
    canPasteOn: (day: string) => !copying && takes(day, copied),
    /** The sets of the copied workout; without any, there is nothing to choose when pasting. */
    setCount: (copied?.exercises ?? []).reduce(
      (sum, { sets }) => sum + (copied ? setsForCopy(copied, sets).length : 0),
      0,
    ),
    async copy(workout: WorkoutListItem) {
      if (workout.profile_id !== diary || copying) return;
      const mine = (request.current = {});
      setHeld({ ...held, copying: true });
      tell('');
      let detail: WorkoutDetail | null = null;
      let failed = NOTHING_TO_COPY;
      try {
        detail = await loadWorkout(workout);
      } catch (failure) {
        failed = messageOf(failure, undefined, NOT_COPIED);
      }
      if (request.current !== mine) return;
      const isFull = Boolean(detail?.exercises?.length);
      setHeld(now => ({ ...now, copying: false, copied: isFull ? detail : now.copied }));
      if (!isFull) tell(failed);
    },
    forget: () => setHeld({ ...held, copied: null }),
    askWhat(day: string) {
      pasted.current = false;
      setHeld({ ...held, pasteDay: day });
    },
    dontPaste: () => setHeld({ ...held, pasteDay: null }),
    paste(mode: CopyContent) {
      if (!copied || !pasteDay || !takes(pasteDay, copied) || pasted.current) return;
      pasted.current = true; // A second tap may come before the screen is drawn again.
      const copy = byCoach ? copyForAthlete : copyTrainingPlan;
      savePlan(copy(copied, pasteDay, mode, templates));
      setHeld(nothingIn(diary));
    },
  };
}
