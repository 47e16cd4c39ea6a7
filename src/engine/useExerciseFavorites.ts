import { useEffect, useMemo } from 'react';

import { favoritesKey, favoritesStore, savingKey } from '@/engine/favoritesStore';
import { useStore } from '@/foundation/store/useStore';
import { onForeground } from '@/platform/appState';
import type { ExerciseFavorites } from '@/records/workoutTypes';
import { useVandelorix } from '@/session/useVandelorix';

const NONE: ReadonlySet<string> = new Set();

/** The account's favourites in the open diary. The workout store mounts it once and hands them on. */
export function useExerciseFavorites(): ExerciseFavorites {
  const userId = useVandelorix(({ session }) => session?.user.id);
  const diaryId = useVandelorix(({ selectedProfile }) => selectedProfile?.id);
  const token = useVandelorix(session => session.token);
  const offline = useVandelorix(session => session.offline);
  const owner = useMemo(
    () => (userId && diaryId && token ? { userId, diaryId, token } : null),
    [userId, diaryId, token],
  );
  const known = useStore(favoritesStore.lists, all => owner && all[favoritesKey(owner)]?.known);
  const saving = useStore(favoritesStore.saving, keys => keys);

  useEffect(() => {
    favoritesStore.follow(owner);
    return () => favoritesStore.follow(null);
  }, [owner]);

  useEffect(() => {
    if (owner && offline) void favoritesStore.readStored(owner);
    else if (owner) void favoritesStore.refresh(owner);
  }, [owner, offline]);

  useEffect(() => {
    if (!owner) return undefined;
    return onForeground(() => void favoritesStore.refresh(owner));
  }, [owner]);

  return useMemo(
    () => ({
      ids: known ?? NONE,
      ready: Boolean(known),
      isSaving: exerciseId => owner !== null && saving.has(savingKey(owner, exerciseId)),
      refresh: async () => {
        if (owner) await favoritesStore.refresh(owner);
      },
      setFavorite: async (exerciseId, isFavorite) => {
        if (owner) await favoritesStore.setFavorite(owner, exerciseId, isFavorite);
      },
    }),
    [known, saving, owner],
  );
}
