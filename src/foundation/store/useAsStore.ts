import { useLayoutEffect, useState } from 'react';

import { createStore, type Store } from '@/foundation/store/store';

/** What a component knows, as a store: each one below it selects its part and is drawn only with that. */
export function useAsStore<T extends object>(now: T): Store<T> {
  const [store] = useState(() => createStore(now));
  useLayoutEffect(() => store.set(now), [store, now]);
  return store;
}
