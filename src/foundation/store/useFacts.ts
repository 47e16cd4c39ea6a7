import { startTransition, useEffect, useReducer, useState } from 'react';

import { sameContent } from '@/foundation/store/sameContent';
import type { Store } from '@/foundation/store/store';
import { useInSight } from '@/foundation/store/useInSight';
import { useStore } from '@/foundation/store/useStore';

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
 * As `useFacts`, but worked out and drawn after what was touched. `read` is taken from the first
 * drawing, so it must not look at anything but the state.
 */
export function useFactsLater<T, F extends Facts>(store: Store<T>, read: (state: T) => F): F {
  const [readFacts] = useState(() => {
    const steady = createSteady<F>();
    return () => steady(read(store.get()));
  });
  const [facts, readAgain] = useReducer(readFacts, undefined, readFacts);
  const subscribe = useInSight(store.subscribe);
  useEffect(() => {
    const follow = () => startTransition(readAgain);
    follow(); // It may have changed since it was first drawn.
    return subscribe(follow);
  }, [subscribe]);
  return facts;
}

/** Gives the earlier record as long as it says the same. */
function createSteady<F extends Facts>() {
  let kept: F | undefined;
  return (next: F): F => {
    if (kept === undefined || !sameContent(kept, next)) kept = next;
    return kept;
  };
}
