import { createContext, useContext } from 'react';

import type { ScreenHint } from '@/hints/useHint';

/** Carries the hint of a screen down to its cards. */
export const HintSlotContext = createContext<Pick<ScreenHint, 'plate' | 'target'> | null>(null);

export function useHintSlot() {
  return useContext(HintSlotContext);
}
