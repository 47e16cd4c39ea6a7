import { createStore, get, keys, promisifyRequest } from 'idb-keyval';

import type { Disk } from './memoryDisk';

/** IndexedDB: a long history does not fit into the 5 MB of localStorage. */
const database = createStore('vandelorix', 'kept');

const running = new Set<Promise<void>>();
let closed = false;

let begin = () => {};
let turn: Promise<void> | null = null;

/** A touch is answered first. What it writes begins right after its task, or with the end of the page. */
function inTurn<T>(start: () => Promise<T>): Promise<T> {
  return turn ? turn.then(start) : start();
}

function openTurn(): void {
  if (turn || document.visibilityState === 'hidden') return;
  turn = new Promise(resolve => {
    begin = () => {
      turn = null;
      resolve();
    };
  });
  setTimeout(begin);
}

window.addEventListener('pagehide', () => begin());
document.addEventListener('visibilitychange', () => begin());

function write(start: () => Promise<void>): Promise<void> {
  openTurn();
  const job = inTurn(async () => {
    if (closed) throw new Error('The diary is open in another tab');
    await start();
  }).finally(() => running.delete(job));
  running.add(job);
  return job;
}

/** Committed at once: a page that is closed or reloaded takes an open transaction along. */
const change = (make: (store: IDBObjectStore) => void) =>
  database('readwrite', store => {
    make(store);
    store.transaction.commit();
    return promisifyRequest<void>(store.transaction);
  });

export const disk: Disk = {
  get: async key => (await inTurn(() => get<string>(key, database))) ?? null,
  set: (key, value) => write(() => change(store => store.put(value, key))),
  remove: key => write(() => change(store => store.delete(key))),
  keys: () => inTurn(() => keys<string>(database)),
  removeMany: names => write(() => change(store => names.forEach(name => store.delete(name)))),
};

/** Refuses every further write: another tab goes on with the diary, and this one holds an older copy. */
export function closeDisk(): void {
  closed = true;
}

/** Resolves when what was being written is written. */
export async function diskAtRest(): Promise<void> {
  // One read gives the screens that are just closing the time to start their last writes.
  await disk.keys();
  while (running.size > 0) await Promise.allSettled(running);
}
