import { startTransition, useState } from 'react';

import { sameContent } from '@/foundation/store/sameContent';
import type { Store } from '@/foundation/store/store';
import { useStore } from '@/foundation/store/useStore';
import { useStoreByPriority } from '@/foundation/store/useStoreByPriority';

type Facts = object | null;

/**
 * What `read` makes of a store; the caller redraws only when that says something else. Only plain
 * records, lists and values can be compared: no maps, no elements.
 */
export function useFacts<T, F extends Facts>(store: Store<T>, read: (state: T) => F): F {
  const [steady] = useState(createSteady<F>);
  return useStore(store, state => steady(read(state)));
}

/**
 * As `useFacts`, but drawn after what was touched. `read` is taken from the first drawing, so it must
 * not look at anything but the state.
 */
export function useFactsLater<T, F extends Facts>(store: Store<T>, read: (state: T) => F): F {
  const [steady] = useState(createSteady<F>);
  return useStoreByPriority(store, state => steady(read(state)), startTransition);
}

/** Gives the earlier record as long as it says the same. */
function createSteady<F extends Facts>() {
  let kept: F | undefined;
  return (next: F): F => {
    if (kept === undefined || !sameContent(kept, next)) kept = next;
    return kept;
  };
}
