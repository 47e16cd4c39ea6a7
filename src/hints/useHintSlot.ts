import { createContext, useContext, useMemo } from 'react';

import type { ScreenHint } from '@/hints/useHint';

/** Carries the hint of a screen down to its cards. */
export const HintSlotContext = createContext<Pick<ScreenHint, 'plate' | 'target'> | null>(null);

export function useHintSlot() {
  return useContext(HintSlotContext);
}

/** The cards redraw only when the hint itself changes. */
export function useMemoizedHint({ plate, target }: ScreenHint) {
  return useMemo(() => ({ plate, target }), [plate, target]);
}
