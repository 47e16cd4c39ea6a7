import type { SecureStore } from './secureStore';

type Slots = Omit<SecureStore, 'isAvailable'>;

/** Asks the store for each value only once: a phone takes long to decrypt one, and every request needs the token. */
export function storeWithCache(store: Slots): Slots {
  const known = new Map<string, Promise<string | null>>();
  return {
    get(key) {
      const value = known.get(key) ?? store.get(key);
      known.set(key, value);
      value.catch(() => known.get(key) === value && known.delete(key));
      return value;
    },
    async set(key, value) {
      await store.set(key, value);
      known.set(key, Promise.resolve(value));
    },
    async remove(key) {
      await store.remove(key);
      known.set(key, Promise.resolve(null));
    },
  };
}
