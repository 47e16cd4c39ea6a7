import { createContext, useContext } from 'react';
import { useWindowDimensions } from 'react-native';

import { type CardSize, type SetColumn, tableSize } from '@/workout-ui/set/setTable';

/** Given by whoever draws cards in a part of the window. */
export const CardWidthContext = createContext<number | null>(null);

const PAGE_EDGES = 32;

export function useTableSize(size: CardSize, columns: readonly SetColumn[]) {
  const { width } = useWindowDimensions();
  return tableSize(size, columns, useContext(CardWidthContext) ?? width - PAGE_EDGES);
}
