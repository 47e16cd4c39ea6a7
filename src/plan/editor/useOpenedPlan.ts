import { useEffect, useEffectEvent, useReducer, useState } from 'react';

import { useWorkout } from '@/engine/useWorkout';
import { messageOf } from '@/foundation/store/failures';
import type { LocalWorkout } from '@/records/workoutTypes';
import { useVandelorix } from '@/session/useVandelorix';
import { fromServer } from '@/training-data/workout/serverWorkout';
import { NOT_OPENED } from '@/workout-ui/useOpening';

/**
 * The planned workout of the address, for which its own diary is opened: a coach may come back here
 * in a browser while another diary is open. Once found, the workout stays the same, whatever the
 * diary learns later.
 */
export function useOpenedPlan(id: string | null) {
  const ready = useWorkout(store => store.ready);
  const fetchWorkout = useWorkout(store => store.fetchWorkout);
  const [opened, setOpened] = useState<LocalWorkout | null>(null);
  const [failure, setFailure] = useState('');
  const [attempt, again] = useReducer((count: number) => count + 1, 0);
  const isMissing = id !== null && opened?.id !== id;

  const selectedId = useVandelorix(session => session.selectedProfile?.id);
  const diaries = useVandelorix(session => session.profiles);
  const selectProfile = useVandelorix(session => session.selectProfile);
  const openDiary = useEffectEvent((diaryId: string) => {
    const diary = diaries.find(profile => profile.id === diaryId);
    if (diary && diaryId !== selectedId) void selectProfile(diary);
  });

  useEffect(() => {
    // Before the diary is read from the phone, a plan that waits for its upload can't be found.
    if (!isMissing || !ready) return;
    let isLatest = true;
    fetchWorkout(id).then(
      detail => {
        if (!isLatest) return;
        openDiary(detail.profile_id);
        setOpened(fromServer(detail));
      },
      (reason: unknown) =>
        isLatest && setFailure(messageOf(reason, 'Не удалось открыть тренировку', NOT_OPENED)),
    );
    return () => {
      isLatest = false;
    };
  }, [id, isMissing, ready, attempt, fetchWorkout]);

  function retry() {
    setFailure('');
    again();
  }

  return { opened: isMissing ? null : opened, isMissing, failure, retry };
}
