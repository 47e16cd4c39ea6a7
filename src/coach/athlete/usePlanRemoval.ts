import { useFocusEffect } from 'expo-router';
import { useCallback, useRef, useState } from 'react';

import { useWorkout } from '@/engine/useWorkout';
import type { ToastHandle } from '@/foundation/toast/useToast';

/** Takes a plan away at once and deletes it when nobody has taken that back. */
export function usePlanRemoval(
  diaryId: string,
  { show, hide }: Pick<ToastHandle, 'show' | 'hide'>,
) {
  const deletePlan = useWorkout(store => store.deletePlan);
  const [hidden, setHidden] = useState<readonly string[]>([]);
  const waiting = useRef<string | null>(null);

  const end = useCallback(
    (id: string) => {
      if (waiting.current !== id) return;
      waiting.current = null;
      deletePlan(id, diaryId);
    },
    [deletePlan, diaryId],
  );
  const remove = useCallback(
    (id: string) => {
      setHidden(ids => [...ids, id]);
      show({
        message: 'Тренировка убрана',
        actionLabel: 'Отменить',
        onAction: () => {
          waiting.current = null;
          setHidden(ids => ids.filter(other => other !== id));
        },
        onExpire: () => end(id),
      });
      // The toast before this one has ended with `show`, and its plan with it.
      waiting.current = id;
    },
    [show, end],
  );
  // What left the screen can no longer be taken back.
  useFocusEffect(
    useCallback(
      () => () => {
        if (waiting.current === null) return;
        hide();
        end(waiting.current);
      },
      [hide, end],
    ),
  );
  return { hidden, remove };
}
