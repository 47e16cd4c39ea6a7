import { useRef, useState } from 'react';

import {
  copyWorkoutWorkoutsWorkoutIdCopyPost as copyWorkout,
  deleteWorkoutWorkoutsWorkoutIdDelete as deleteWorkout,
} from '@/api/operations';
import { copiedLine } from '@/coach/assign/copying/copyTexts';
import { athletesChanged, coachAthletes } from '@/coach/list/coachAthletesStore';
import { asApiError } from '@/foundation/store/failures';
import { newId } from '@/foundation/store/newId';
import type { ToastRequest } from '@/foundation/toast/toastSlot';
import { toggled } from '@/foundation/toggled';
import { useVandelorix } from '@/session/useVandelorix';

const NO_RIGHT = 'Не назначено никому: к одному из дневников нет доступа на запись.';
const NO_ANSWER = 'Нет сети — не назначено. Попробуйте ещё раз.';

const statusOf = (failure: unknown) => asApiError(failure)?.status;

/** Copies a workout on the server and takes the copies back. `onChanged` asks again what the athletes have. */
export function useCopying(
  workoutId: string,
  showToast: (request: ToastRequest) => void,
  onChanged: () => void,
) {
  const userId = useVandelorix(({ session }) => session?.user.id);
  const [chosen, setChosen] = useState<readonly string[]>([]);
  const [isBusy, setBusy] = useState(false);
  const [error, setError] = useState('');
  const [done, setDone] = useState('');
  /**
   * The id of this press, kept until the server has answered: sent again with it, nothing is
   * planned twice.
   */
  const press = useRef<string | null>(null);

  function refresh() {
    athletesChanged();
    // The list of athletes may be visible beside this screen.
    if (userId) void coachAthletes.load(userId);
    onChanged();
  }

  async function copy(day: string) {
    setBusy(true);
    setError('');
    press.current ??= newId();
    try {
      const { items } = await copyWorkout(workoutId, {
        profile_ids: [...chosen],
        scheduled_on: day,
        press_id: press.current,
      });
      press.current = null;
      setDone(copiedLine(items.length, day));
      // Athletes chosen during the request stay chosen, because they have not got the workout yet.
      setChosen(now => now.filter(id => !chosen.includes(id)));
      showToast({
        message: `Назначено: ${items.length}`,
        actionLabel: 'Отменить',
        onAction: () => void undo(items.map(({ workout_id }) => workout_id)),
      });
    } catch (failure) {
      setError(statusOf(failure) === 403 ? NO_RIGHT : NO_ANSWER);
    }
    // Also after a failure, because only the answer may have been lost.
    refresh();
    setBusy(false);
  }

  async function undo(copies: string[]) {
    const answers = await Promise.allSettled(copies.map(id => deleteWorkout(id)));
    const failures = answers
      .flatMap(answer => (answer.status === 'rejected' ? [statusOf(answer.reason)] : []))
      .filter(status => status !== 404); // The copy was deleted already.
    setDone('');
    refresh();
    const isRunning = failures.every(status => status === 409);
    const reason = isRunning ? 'тренировка уже идёт' : 'нет связи';
    showToast({
      message: failures.length > 0 ? `Не отменено: ${failures.length} — ${reason}` : 'Отменено',
    });
  }

  function toggle(diaryId: string) {
    setDone('');
    setChosen(ids => toggled(ids, diaryId));
  }

  return { chosen, toggle, copy, isBusy, error, done };
}
