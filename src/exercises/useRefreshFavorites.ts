import { useFocusEffect } from 'expo-router/react-navigation';
import { useCallback, useContext } from 'react';

import { WorkoutContext } from '@/engine/useWorkout';

/**
 * Loads the favourites whenever the screen is shown, because they may have changed on another
 * device.
 */
export function useRefreshFavorites(): void {
  const store = useContext(WorkoutContext);
  useFocusEffect(
    // `refresh` is read only here: it is a new function after each change and would start the
    // effect again.
    useCallback(() => void store?.get().favorites.refresh(), [store]),
  );
}
