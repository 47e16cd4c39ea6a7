import { useLocalSearchParams, useNavigation } from 'expo-router';
import { useEffect, useState } from 'react';

import { useWorkout } from '@/engine/useWorkout';

/** A reloaded page shows its workout again: the address names it. True while it is being opened. */
export function useKeptWorkout(shownId: string | undefined): boolean {
  const navigation = useNavigation<{ setParams: (params: object) => void }>();
  const { id } = useLocalSearchParams<{ id?: string }>();
  const ready = useWorkout(store => store.ready);
  const showFinished = useWorkout(store => store.showFinished);
  // Only at the start: later on, no workout means that it is gone.
  const [wanted, setWanted] = useState(shownId ? undefined : id);

  useEffect(() => {
    if (shownId && shownId !== id) navigation.setParams({ id: shownId });
  }, [shownId, id, navigation]);

  useEffect(() => {
    if (!ready || !wanted) return;
    void showFinished(wanted)
      .catch(() => {
        // Without a connection the screen says that it has no workout, and leads home.
      })
      .finally(() => setWanted(undefined));
  }, [ready, wanted, showFinished]);

  return !shownId && wanted !== undefined;
}
