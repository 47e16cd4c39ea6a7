import { createContext, useContext } from 'react';

export const InSheetContext = createContext(false);

/** A sheet has margins of its own: rows in it stand flush with its title. */
export function useInSheet(): boolean {
  return useContext(InSheetContext);
}
