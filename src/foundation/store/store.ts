/** Hears of a change with the state that it heard of last. */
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
        // A listener that has changed the state itself has told the later ones of both changes.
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
