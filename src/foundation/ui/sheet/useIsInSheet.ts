import { createContext, useContext } from 'react';

export const InSheetContext = createContext(false);

/**
 * Whether the component stands in a sheet. There rows need no margins of their own, because the
 * sheet has them.
 */
export function useIsInSheet(): boolean {
  return useContext(InSheetContext);
}
