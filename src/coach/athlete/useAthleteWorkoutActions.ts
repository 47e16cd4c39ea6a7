import { useFocusEffect } from 'expo-router/react-navigation';
import { useCallback, useMemo } from 'react';

import { getWorkoutWorkoutsWorkoutIdGet } from '@/api/operations';
import { waitForUploads } from '@/coach/athlete/sentWorkoutsService';
import { takeUndo } from '@/coach/coachFinishStore';
import { canResumeToday } from '@/engine/coachLead';
import { useWorkout, useWorkoutStore } from '@/engine/useWorkout';
import { typo } from '@/foundation/language/russian';
import { messageOf } from '@/foundation/store/failures';
import { useStore } from '@/foundation/store/useStore';
import type { ToastHandle } from '@/foundation/toast/useToast';
import type { WorkoutListItem } from '@/records/workoutRecords';
import { useVandelorix } from '@/session/useVandelorix';
import {
  OPEN_FAILED_TEXT,
  useWorkoutOpening,
  usePrepareSummary,
} from '@/workout-ui/useWorkoutOpening';

const NOT_CONTINUED = typo(
  'Не удалось продолжить. Обновите дневник и проверьте, не идёт ли другая тренировка.',
);
const NOT_TAKEN = typo('Не удалось продолжить. Проверьте связь и попробуйте ещё раз.');
const NOT_UNDONE = typo('Проверьте связь. После отправки результата нажмите «⋯» › «Продолжить».');

export interface AthleteWorkoutActions {
  /** The workout with which something is being done. */
  busyId: string | null;
  /** Opens the summary of a finished workout. */
  show: (id: string) => void;
  /** Starts a plan: this phone then records it for the athlete. */
  lead: (id: string) => void;
  /** Goes on with what this coach recorded and ended today. */
  goOn: (workout: WorkoutListItem) => void;
  /** Records here what a coach has begun on another phone. */
  takeOver: (id: string) => void;
}

/** Opens workouts of the athlete's diary, which is open when `isOpen`. */
export function useAthleteWorkoutActions(
  diary: string,
  isOpen: boolean,
  tell: ToastHandle['show'],
): AthleteWorkoutActions {
  const store = useWorkoutStore();
  const canEdit = useWorkout(({ canEdit: may }) => may);
  const userId = useVandelorix(({ session }) => session?.user.id);
  const { opened, run } = useWorkoutOpening();
  const showFinished = usePrepareSummary();
  const busyId = useStore(opened, now => now.id);

  const calls = useMemo(() => {
    const { startPlanned, resumeFinished, takeLead, refreshHistory } = store.get();
    /** Says what went wrong, with these texts where the server tells no reason; the screen then stays. */
    const orTell = (unanswered: string, work: Promise<void>, fallback?: string) =>
      work.catch((failure: unknown) => {
        tell({ message: messageOf(failure, fallback, unanswered) });
        void refreshHistory();
        throw failure;
      });
    async function resumeSent(id: string) {
      await waitForUploads(store);
      const workout = await getWorkoutWorkoutsWorkoutIdGet(id);
      const isOurs = workout.profile_id === diary && canResumeToday(workout, userId);
      if (!isOurs) throw new Error('It cannot go on');
      await resumeFinished(id, workout.version ?? 0, diary);
    }
    async function start(id: string) {
      await orTell(OPEN_FAILED_TEXT, startPlanned(id));
      // Another workout of this diary has begun here meanwhile.
      if (store.get().active && store.get().active?.id !== id) throw new Error('Not started');
    }

    return {
      show: (id: string) =>
        run(id, () => orTell(OPEN_FAILED_TEXT, showFinished(id)), '/workout-summary'),
      lead: (id: string) => run(id, start, '/active-workout'),
      goOn: ({ id, version, profile_id }: WorkoutListItem) =>
        run(
          id,
          () => orTell(NOT_CONTINUED, resumeFinished(id, version, profile_id), NOT_CONTINUED),
          '/active-workout',
        ),
      takeOver: (id: string) => run(id, () => orTell(NOT_TAKEN, takeLead(id)), '/active-workout'),
      takeBack: (id: string) =>
        run(id, () => orTell(NOT_UNDONE, resumeSent(id)), '/active-workout'),
    };
  }, [store, run, showFinished, tell, diary, userId]);

  const { takeBack } = calls;
  useFocusEffect(
    useCallback(() => {
      const undo = isOpen && canEdit ? takeUndo(diary) : null;
      if (undo) takeBack(undo.workoutId);
    }, [isOpen, canEdit, diary, takeBack]),
  );

  return useMemo(() => ({ ...calls, busyId }), [calls, busyId]);
}
