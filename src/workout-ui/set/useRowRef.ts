import { createContext, type RefObject, useContext, useLayoutEffect, useRef } from 'react';
import type { ViewInstance } from 'react-native';

/** Registers the row of each set that is drawn, to scroll to it; returns the function that removes it. */
export const RegisterRowContext = createContext<
  ((setId: string, row: ViewInstance) => () => void) | null
>(null);

/** The `ref` for the row of a set. An effect forgets the row, because browsers drop what a `ref` returns. */
export function useRowRef(setId: string): RefObject<ViewInstance | null> {
  const addRow = useContext(RegisterRowContext);
  const row = useRef<ViewInstance>(null);
  useLayoutEffect(() => (row.current ? addRow?.(setId, row.current) : undefined), [addRow, setId]);
  return row;
}
