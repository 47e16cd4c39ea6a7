import { useContext, useRef } from 'react';

import { WorkoutContext } from '@/engine/useWorkout';
import { typo } from '@/foundation/language/russian';
import { showDialog } from '@/platform/dialog';
import type { WorkoutListItem } from '@/records/workoutRecords';

/**
 * For a screen that adds to the running workout. Whoever has opened it meant that one: if it no longer
 * runs on this phone, the returned function says so, once, and answers true.
 */
export function useCheckWorkoutGone(): () => boolean {
  const store = useContext(WorkoutContext);
  const meantId = useRef(store?.get().active?.id);
  return () => {
    const id = meantId.current;
    if (!store || !id || store.get().active?.id === id) return false;
    meantId.current = undefined;
    const left = store.get().rows.find(row => row.id === id);
    showDialog({
      title: 'Ничего не добавлено',
      message: typo(whyGone(left)),
      buttons: [{ text: 'Понятно' }],
    });
    return true;
  };
}

function whyGone(left: WorkoutListItem | undefined): string {
  if (left?.status === 'in_progress') return 'Тренировку продолжили на другом телефоне.';
  if (left?.status === 'done') return 'Тренировка уже завершена.';
  return 'Тренировку отменили.';
}
