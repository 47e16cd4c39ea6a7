import { createStore, del, delMany, get, keys, promisifyRequest } from 'idb-keyval';

import type { Disk } from './memoryDisk';

/** IndexedDB: a long history does not fit into the 5 MB of localStorage. */
const database = createStore('vandelorix', 'kept');

const running = new Set<Promise<void>>();
let closed = false;

function write(start: () => Promise<void>): Promise<void> {
  if (closed) return Promise.reject(new Error('The diary is open in another tab'));
  const job = start().finally(() => running.delete(job));
  running.add(job);
  return job;
}

/** Committed at once: a page that is closed or reloaded takes an open transaction along. */
const set = (key: string, value: string) =>
  database('readwrite', store => {
    store.put(value, key);
    store.transaction.commit();
    return promisifyRequest<void>(store.transaction);
  });

export const disk: Disk = {
  get: async key => (await get<string>(key, database)) ?? null,
  set: (key, value) => write(() => set(key, value)),
  remove: key => write(() => del(key, database)),
  keys: () => keys<string>(database),
  removeMany: names => write(() => delMany([...names], database)),
};

/** Refuses every further write: another tab goes on with the diary, and this one holds an older copy. */
export function closeDisk(): void {
  closed = true;
}

/** Resolves when what was being written is written. */
export async function diskAtRest(): Promise<void> {
  // One read gives the screens that are just closing the time to start their last writes.
  await keys(database);
  while (running.size > 0) await Promise.allSettled(running);
}
