import { useRef, useState } from 'react';

import {
  copyWorkoutWorkoutsWorkoutIdCopyPost as copyWorkout,
  deleteWorkoutWorkoutsWorkoutIdDelete as deleteWorkout,
} from '@/api/operations';
import { copiedLine } from '@/coach/assign/copying/copyTexts';
import { invalidateAthletes, coachAthletesStore } from '@/coach/list/coachAthletesStore';
import { lowerFirst } from '@/foundation/language/russian';
import { asApiError, messageOf, noAnswer } from '@/foundation/store/failures';
import { newId } from '@/foundation/store/newId';
import type { ToastRequest } from '@/foundation/toast/toastSlot';
import { toggled } from '@/foundation/toggled';
import { useRequestRunner } from '@/foundation/useRequestRunner';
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
  const [done, setDone] = useState('');
  const { busy, error, run } = useRequestRunner(failure =>
    statusOf(failure) === 403 ? NO_RIGHT : messageOf(failure, undefined, NO_ANSWER),
  );
  /**
   * The id of this press, kept until the plans are made: sent again with it, nothing is planned
   * twice.
   */
  const press = useRef<string | null>(null);

  function refresh() {
    invalidateAthletes();
    // The list of athletes may be visible beside this screen.
    if (userId) void coachAthletesStore.load(userId);
    onChanged();
  }

  const copy = (day: string) =>
    run(async () => {
      press.current ??= newId();
      const request = { profile_ids: [...chosen], scheduled_on: day, press_id: press.current };
      const send = () => copyWorkout(workoutId, request);
      try {
        const { items } = await send().catch((failure: unknown) => {
          if (!noAnswer(failure)) throw failure;
          return send(); // The plans may be made, and only the answer lost.
        });
        press.current = null;
        setDone(copiedLine(items.length, day));
        // Athletes chosen during the request stay chosen, because they have not got the workout yet.
        setChosen(now => now.filter(id => !chosen.includes(id)));
        const copies = new Map(items.map(({ workout_id, version }) => [workout_id, version]));
        showToast({
          message: `Назначено: ${items.length}`,
          actionLabel: 'Отменить',
          onAction: () => undo(copies),
        });
      } finally {
        refresh(); // Also after a failure: the second answer may have been lost too.
      }
    });

  /** Fails as long as there are copies that can still be taken back. */
  async function undo(copies: Map<string, number>) {
    let changed = 0;
    let failure: unknown;
    const takeBack = async ([id, base_version]: [string, number]) => {
      try {
        // Only as it was planned: the athlete may have trained it meanwhile.
        await deleteWorkout(id, { query: { base_version } });
      } catch (refusal) {
        const status = statusOf(refusal);
        if (status === 409) changed += 1;
        else if (status !== 404) {
          failure = refusal;
          return;
        }
      }
      copies.delete(id);
    };
    await Promise.all([...copies].map(takeBack));
    setDone('');
    refresh();
    if (copies.size > 0) {
      const reason = noAnswer(failure) ? 'нет связи' : lowerFirst(messageOf(failure));
      throw new Error(`Не отменено: ${copies.size} — ${reason}`);
    }
    showToast({
      message:
        changed > 0 ? `Не отменено: ${changed} — тренировку уже начали или изменили` : 'Отменено',
    });
  }

  function toggle(diaryId: string) {
    setDone('');
    setChosen(ids => toggled(ids, diaryId));
  }

  return { chosen, toggle, copy, busy, error, done };
}
