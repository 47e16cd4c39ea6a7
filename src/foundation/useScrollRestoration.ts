import { type ComponentRef, useRef, useState } from 'react';
import type { FlatList } from 'react-native';

import { createStore, type Store } from '@/foundation/store/store';

/** How far a list is scrolled. The screen keeps it, because a folded phone draws another list. */
export type ScrollPosition = Store<{ list: string; offset: number }>;

export function useNewScrollPosition(): ScrollPosition {
  const [place] = useState(() => createStore({ list: '', offset: 0 }));
  return place;
}

/**
 * For a list that begins where the one of the same name was left. `row` is the least height of a
 * row.
 */
export function useScrollRestoration<Row>(place: ScrollPosition, list: string, row: number) {
  const ref = useRef<ComponentRef<typeof FlatList<Row>>>(null);
  const [start] = useState(() => place.get());
  const offset = start.list === list ? start.offset : 0;
  const waits = useRef(offset > 0);
  return {
    rowsAbove: Math.ceil(offset / row),
    scroll: {
      ref,
      onScroll: ({ nativeEvent }: { nativeEvent: { contentOffset: { y: number } } }) => {
        if (!waits.current) place.set({ list, offset: nativeEvent.contentOffset.y });
      },
      onContentSizeChange: () => {
        if (!waits.current) return;
        waits.current = false;
        ref.current?.scrollToOffset({ offset, animated: false });
      },
    },
  };
}
