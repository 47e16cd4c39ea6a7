import { useLocalSearchParams, useNavigation } from 'expo-router';
import { useEffect } from 'react';

import { useNamedWorkout } from '@/active-workout/summary/useNamedWorkout';

/**
 * Notes the shown workout in the address, so that a reloaded page shows it again. True while it is
 * being opened.
 */
export function useKeptWorkout(shownId: string | undefined): boolean {
  const navigation = useNavigation<{ setParams: (params: object) => void }>();
  const { id } = useLocalSearchParams<{ id?: string }>();
  const opening = useNamedWorkout(shownId ? undefined : id);

  useEffect(() => {
    if (shownId && shownId !== id) navigation.setParams({ id: shownId });
  }, [shownId, id, navigation]);

  return !shownId && opening;
}
