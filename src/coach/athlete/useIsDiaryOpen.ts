import { useFocusEffect } from 'expo-router';
import { useCallback } from 'react';

import { stackReady } from '@/coach/frame/diaryScope';
import { useWorkout } from '@/engine/useWorkout';
import type { Profile } from '@/records/accountRecords';
import type { WorkoutDetail } from '@/records/workoutRecords';
import { useVandelorix } from '@/session/useVandelorix';

/** Whether the diary is selected and the workouts in memory are its own: only then can it be shown and changed. */
export function useIsDiaryOpen(id: string | undefined): boolean {
  const selectedProfile = useVandelorix(session => session.selectedProfile);
  const loading = useVandelorix(session => session.loading);
  const diary = useWorkout(store => store.diary);
  const ready = useWorkout(store => store.ready);
  return stackReady(id, selectedProfile, loading) && diary === id && ready;
}

/** Keeps the diary selected while the screen is in sight: another screen may have opened one's own. */
export function useKeepDiarySelected(profile: Profile | null) {
  const isOther = useVandelorix(session => session.selectedProfile?.id !== profile?.id);
  const loading = useVandelorix(session => session.loading);
  const selectProfile = useVandelorix(session => session.selectProfile);
  const id = profile?.id;
  useFocusEffect(
    useCallback(() => {
      if (profile && isOther && !loading) void selectProfile(profile);
      // A new record of the same diary is no reason to select it once more.
      // oxlint-disable-next-line react-hooks/exhaustive-deps
    }, [id, isOther, loading, selectProfile]),
  );
}

/** Opens the diary of a workout: an older bookmark names nothing else. False until it is open. */
export function useDiaryOfWorkout(workout: WorkoutDetail | null): boolean {
  const diaryId = workout?.profile_id;
  const diaries = useVandelorix(({ session }) => session?.profiles);
  useKeepDiarySelected(diaries?.find(({ id }) => id === diaryId) ?? null);
  return useVandelorix(({ selectedProfile }) => selectedProfile?.id === diaryId);
}
