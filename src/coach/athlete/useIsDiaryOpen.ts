import { stackReady } from '@/coach/frame/diaryScope';
import { useWorkout } from '@/engine/useWorkout';
import { useVandelorix } from '@/session/useVandelorix';

/** Whether the diary is selected and the workouts in memory are its own: only then can it be shown and changed. */
export function useIsDiaryOpen(id: string | undefined): boolean {
  const selectedProfile = useVandelorix(session => session.selectedProfile);
  const loading = useVandelorix(session => session.loading);
  const diary = useWorkout(store => store.diary);
  const ready = useWorkout(store => store.ready);
  return stackReady(id, selectedProfile, loading) && diary === id && ready;
}
