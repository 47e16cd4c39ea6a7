/** Gets the new state, and the one of which it was told before. */
type StoreListener<T> = (now: T, before: T) => void;

/** One immutable record with listeners. `set` with the very same object tells nobody. */
export interface Store<T> {
  get: () => T;
  set: (next: T | ((now: T) => T)) => void;
  subscribe: (listener: StoreListener<T>) => () => void;
}

export function createStore<T extends object>(initial: T): Store<T> {
  let state = initial;
  const listeners = new Set<{ tell: StoreListener<T>; heard: T }>();
  return {
    get: () => state,
    set(next) {
      const value = typeof next === 'function' ? (next as (now: T) => T)(state) : next;
      if (value === state) return;
      state = value;
      for (const listener of Array.from(listeners)) {
        const before = listener.heard;
        // If an earlier listener has changed the state itself, this one has heard of both changes
        // already.
        if (before === state) continue;
        listener.heard = state;
        listener.tell(state, before);
      }
    },
    subscribe(tell) {
      const listener = { tell, heard: state };
      listeners.add(listener);
      return () => void listeners.delete(listener);
    },
  };
}
