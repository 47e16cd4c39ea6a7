import { useCallback } from 'react';

import { useWorkout } from '@/engine/useWorkout';
import { showDialog } from '@/platform/dialog';

export function useFavoriteChange(): (exerciseId: string, isFavorite: boolean) => void {
  const setFavorite = useWorkout(store => store.favorites.setFavorite);
  return useCallback(
    (exerciseId, isFavorite) => {
      setFavorite(exerciseId, isFavorite).catch(() =>
        showDialog({
          title: 'Не удалось изменить избранное. Попробуйте ещё раз.',
          buttons: [{ text: 'OK' }],
        }),
      );
    },
    [setFavorite],
  );
}
