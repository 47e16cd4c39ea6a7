import { ApiError } from '@/api/errors';
import {
  listExerciseFavoritesProfilesProfileIdExerciseFavoritesGet,
  putExerciseFavoriteProfilesProfileIdExerciseFavoritesExerciseIdPut,
} from '@/api/operations';
import { createDiaryStore } from '@/foundation/store/diaryStore';
import type { DiaryStore } from '@/foundation/store/diaryStore';
import { createStore } from '@/foundation/store/store';
import type { Disk } from '@/platform/disk';

type Favorites = ReadonlySet<string>;

/** Whose favourites are shown: an account's own list in one diary. */
interface FavoritesOwner {
  userId: string;
  diaryId: string;
  token: string;
}

interface FavoritesServer {
  list: (owner: FavoritesOwner) => Promise<{ exercise_ids: string[] }>;
  put: (owner: FavoritesOwner, exerciseId: string, isFavorite: boolean) => Promise<unknown>;
}

const signedAs = ({ token }: FavoritesOwner) => ({ headers: { Authorization: `Bearer ${token}` } });

const appServer: FavoritesServer = {
  list: owner =>
    listExerciseFavoritesProfilesProfileIdExerciseFavoritesGet(owner.diaryId, signedAs(owner)),
  put: (owner, exerciseId, is_favorite) =>
    putExerciseFavoriteProfilesProfileIdExerciseFavoritesExerciseIdPut(
      owner.diaryId,
      exerciseId,
      { is_favorite },
      signedAs(owner),
    ),
};

const NO_FAVORITES: Favorites = new Set();

export const favoritesKey = ({ userId, diaryId }: FavoritesOwner) => `${userId}.${diaryId}`;
export const savingKey = ({ userId }: FavoritesOwner, exerciseId: string) =>
  `${userId}.${exerciseId}`;

/** Favourite exercises by account and diary. Changes are made online or not at all. */
export function createFavoritesStore(
  server = appServer,
  phone: { disk?: Disk; now?: () => number } = {},
) {
  /** The account and diary that are shown; answers for others are dropped. */
  let current: FavoritesOwner | null = null;
  const saving = createStore<Favorites>(NO_FAVORITES);

  const lists: DiaryStore<Favorites, never> = createDiaryStore(
    {
      key: 'vandelorix.exercise-favorites.v1.',
      empty: NO_FAVORITES,
      apply: ids => ids,
      async fetch(key) {
        const owner = current;
        if (!owner || favoritesKey(owner) !== key) throw new Error('Another diary is open');
        const ids = await server.list(owner).then(answer => answer.exercise_ids, noneIfRefused);
        if (owner !== current) throw new Error('Another diary is open');
        return sameOr(lists.store.get()[key]?.known, ids);
      },
      send: () => Promise.reject(new Error('Changes are sent by setFavorite')),
      read(stored) {
        const isList = Array.isArray(stored) && stored.every(id => typeof id === 'string');
        return isList ? { known: new Set(stored as string[]), pending: {} } : null;
      },
      write: ({ shown }) => [...shown],
    },
    phone,
  );

  const refresh = async (owner: FavoritesOwner) => {
    if (owner === current) await lists.refresh(favoritesKey(owner));
  };

  function markSaving(key: string, isSaving: boolean) {
    saving.set(keys => new Set(isSaving ? [...keys, key] : [...keys].filter(one => one !== key)));
  }

  return {
    lists: lists.store,
    saving,
    refresh,
    /** Shows the phone's copy. */
    readStored: (owner: FavoritesOwner) => lists.readStored(favoritesKey(owner)),
    follow: (owner: FavoritesOwner | null) => {
      current = owner;
    },

    async setFavorite(owner: FavoritesOwner, exerciseId: string, isFavorite: boolean) {
      const change = savingKey(owner, exerciseId);
      if (owner !== current || saving.get().has(change)) return;
      markSaving(change, true);
      try {
        await server.put(owner, exerciseId, isFavorite);
        if (owner === current) {
          lists.accept(favoritesKey(owner), ids => withFavorite(ids, exerciseId, isFavorite));
        }
        if (current) void refresh(current);
      } catch (failure) {
        const status = failure instanceof ApiError ? failure.status : null;
        if (status === 401 || status === 403 || status === 404) void refresh(owner);
        throw failure;
      } finally {
        markSaving(change, false);
      }
    },
  };
}

/** An account without access has no favourites in the diary. */
function noneIfRefused(failure: unknown): string[] {
  if (failure instanceof ApiError && (failure.status === 401 || failure.status === 403)) return [];
  throw failure;
}

/** An equal list stays the same object, because the search works out much from it. */
function sameOr(known: Favorites | null | undefined, ids: string[]): Favorites {
  const isSame = known?.size === ids.length && ids.every(id => known.has(id));
  return known && isSame ? known : new Set(ids);
}

function withFavorite(ids: Favorites, exerciseId: string, isFavorite: boolean): Favorites {
  if (ids.has(exerciseId) === isFavorite) return ids;
  const next = new Set(ids);
  if (isFavorite) next.add(exerciseId);
  else next.delete(exerciseId);
  return next;
}

export const favoritesStore = createFavoritesStore();
