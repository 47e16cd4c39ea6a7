import { useLocalSearchParams, useNavigation } from 'expo-router';
import { useEffect, useState } from 'react';

import { useWorkout } from '@/engine/useWorkout';
import type { WorkoutDetail } from '@/records/workoutRecords';
import { useNewerUpdatedAt } from '@/workout-ui/useNewerUpdatedAt';

/** Opens the finished workout that the address names, as a reloaded page needs it. True meanwhile. */
export function useOpenWorkoutFromUrl(id: string | undefined): boolean {
  const ready = useWorkout(store => store.ready);
  const showFinished = useWorkout(store => store.showFinished);
  // Only the id from the start counts, because later on no workout means that it is gone.
  const [wanted, setWanted] = useState(id);

  useEffect(() => {
    if (!ready || !wanted) return;
    void showFinished(wanted)
      .catch(() => {
        // Without a connection the screen says that it has no workout, and leads home.
      })
      .finally(() => setWanted(undefined));
  }, [ready, wanted, showFinished]);

  return wanted !== undefined;
}

/**
 * Notes the shown workout in the address, so that a reloaded page shows it again. True while it is
 * being opened.
 */
export function useSyncWorkoutWithUrl(shownId: string | undefined): boolean {
  const navigation = useNavigation<{ setParams: (params: object) => void }>();
  const { id } = useLocalSearchParams<{ id?: string }>();
  const opening = useOpenWorkoutFromUrl(shownId ? undefined : id);

  useEffect(() => {
    if (shownId && shownId !== id) navigation.setParams({ id: shownId });
  }, [shownId, id, navigation]);

  return !shownId && opening;
}

/** Shows the workout anew when somebody has changed it, or a reloaded page had only an old copy. */
export function useRefreshFinished(shown: WorkoutDetail | null): void {
  const showFinished = useWorkout(store => store.showFinished);
  const newer = useNewerUpdatedAt(shown);
  const id = shown?.id;
  useEffect(() => {
    if (id && newer) showFinished(id).catch(() => undefined); // The old copy stays.
  }, [id, newer, showFinished]);
}
