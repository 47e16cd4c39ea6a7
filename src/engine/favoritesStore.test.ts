import { ApiError } from '@/api/errors';
import { createFavoritesStore, favoritesKey } from '@/engine/favoritesStore';
import { createMemoryDisk } from '@/platform/memoryDisk';

const KEY = 'vandelorix.exercise-favorites.v1.me.mine';
const mine = { userId: 'me', diaryId: 'mine', token: 't' };
const annas = { ...mine, diaryId: 'anna' };
const settled = async () => {
  for (let n = 0; n < 8; n += 1) await new Promise(setImmediate);
};

/** Answers wait until the test lets them through. */
function phone(stored?: string) {
  const kept = new Map(stored ? [[KEY, stored]] : []);
  const waiting: { what: string; end: (failure?: Error) => void }[] = [];
  const server: Record<string, Set<string>> = { mine: new Set(['squat']), anna: new Set(['row']) };
  const ask = <T>(what: string, answer: () => T) =>
    new Promise<T>((resolve, reject) => {
      const end = (failure?: Error) => (failure ? reject(failure) : resolve(answer()));
      waiting.push({ what, end });
    });
  const favorites = createFavoritesStore(
    {
      list: ({ diaryId }) => {
        const ids = [...(server[diaryId] ?? [])];
        return ask(`list ${diaryId}`, () => ({ exercise_ids: ids }));
      },
      put: ({ diaryId }, id, on) =>
        ask(`put ${id}`, () => (on ? server[diaryId]?.add(id) : server[diaryId]?.delete(id))),
    },
    { disk: createMemoryDisk(kept) },
  );
  favorites.follow(mine);
  return {
    favorites,
    kept,
    ids: (owner = mine) => {
      const known = favorites.lists.get()[favoritesKey(owner)]?.known;
      return known && [...known];
    },
    asked: () => waiting.map(({ what }) => what),
    answer: async (failure?: Error, at = 0) => {
      waiting.splice(at, 1)[0]?.end(failure);
      await settled();
    },
  };
}

test('the phone’s copy shows until the server answers; a refused account has none', async () => {
  const it = phone('["old"]');
  void it.favorites.refresh(mine);
  await settled();
  expect(it.ids()).toEqual(['old']);
  await it.answer(new ApiError(500, ''));
  expect(it.ids()).toEqual(['old']);
  void it.favorites.refresh(mine);
  await settled();
  await it.answer(new ApiError(403, ''));
  expect([it.ids(), it.kept.get(KEY)]).toEqual([[], '[]']);

  const broken = phone('[1]');
  await broken.favorites.readStored(mine);
  expect([broken.ids(), broken.asked()]).toEqual([undefined, []]);
});

test('a change outlives a fetch that began before it, and a second press waits for the first', async () => {
  const it = phone();
  void it.favorites.refresh(mine);
  await settled();
  const change = it.favorites.setFavorite(mine, 'row', true);
  await it.favorites.setFavorite(mine, 'row', false);
  expect(it.asked()).toEqual(['list mine', 'put row']);
  await it.answer(undefined, 1);
  await change;
  await it.answer();
  expect([it.ids(), it.asked()]).toEqual([['row'], ['list mine']]);
  await it.answer();
  expect(it.ids()).toEqual(['squat', 'row']);
});

test('a refused change is told to the caller and followed by a fetch', async () => {
  const it = phone();
  const change = it.favorites.setFavorite(mine, 'gone', true);
  const told = expect(change).rejects.toThrow(ApiError);
  await it.answer(new ApiError(404, ''));
  await told;
  expect(it.asked()).toEqual(['list mine']);
});

test('answers never reach another diary', async () => {
  const it = phone('["squat"]');
  await it.favorites.readStored(mine);
  const change = it.favorites.setFavorite(mine, 'row', true);
  it.favorites.follow(annas);
  await it.answer();
  await change;
  expect([it.ids(), it.asked()]).toEqual([['squat'], ['list anna']]);
  it.favorites.follow(mine);
  await it.answer();
  expect(it.ids(annas)).toBeUndefined();
});
