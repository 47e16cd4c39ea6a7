import { useFocusEffect } from 'expo-router';
import { useCallback, useContext } from 'react';

import { WorkoutContext } from '@/engine/useWorkout';

/** They may have changed on another device. */
export function useFreshFavorites(): void {
  const store = useContext(WorkoutContext);
  useFocusEffect(
    // Read when it is needed: every change of the favourites brings a new `refresh`.
    useCallback(() => void store?.get().favorites.refresh(), [store]),
  );
}
