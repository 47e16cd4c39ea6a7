import { useEffect, useReducer, useState } from 'react';

/** The earlier list while it holds the same things, so that nothing is loaded or computed again. */
export function useSameList<T>(
  list: readonly T[],
  same: (a: T, b: T) => boolean = Object.is,
): readonly T[] {
  const [kept, keep] = useState(list);
  const unchanged =
    kept.length === list.length && list.every((item, index) => same(item, kept[index] as T));
  if (!unchanged) keep(list);
  return unchanged ? kept : list;
}

/**
 * Runs `load` when the screen shows, when `load` or `version` changes, and on `again`; it gives null when nothing is
 * missing. `ended` tells that the latest round is over, whatever came of it.
 */
export function useLoadRound(load: () => Promise<unknown> | null, version = 0) {
  const [attempt, again] = useReducer((count: number) => count + 1, 0);
  const [last, setLast] = useState<{ load: typeof load; round: string } | null>(null);
  const round = `${version}/${attempt}`;
  useEffect(() => {
    let shown = true;
    void load()?.then(() => shown && setLast({ load, round }));
    return () => {
      shown = false;
    };
  }, [load, round]);
  return { ended: last?.load === load && last.round === round, again };
}
