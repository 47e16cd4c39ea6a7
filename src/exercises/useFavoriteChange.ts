import { useCallback } from 'react';

import { useWorkout } from '@/engine/useWorkout';
import { messageOf } from '@/foundation/store/failures';
import { showDialog } from '@/platform/dialog';

const NOT_CHANGED = 'Не удалось изменить избранное. Попробуйте ещё раз.';

export function useFavoriteChange(): (exerciseId: string, isFavorite: boolean) => void {
  const setFavorite = useWorkout(store => store.favorites.setFavorite);
  return useCallback(
    (exerciseId, isFavorite) => {
      setFavorite(exerciseId, isFavorite).catch((failure: unknown) =>
        showDialog({
          title: messageOf(failure, NOT_CHANGED, NOT_CHANGED),
          buttons: [{ text: 'OK' }],
        }),
      );
    },
    [setFavorite],
  );
}
