import { createContext, type ReactNode, useContext } from 'react';

import type { ToastHandle } from '@/foundation/toast/useToast';
import { type ScreenHint, useHint } from '@/hints/useHint';

const Hint = createContext<ScreenHint | null>(null);

interface TodaysHintProps {
  toast: ToastHandle;
  /** The page can be seen, and its user may be taught. */
  wanted: boolean;
  offersWorkout: boolean;
  children: ReactNode;
}

/**
 * Holds the hint of the home above its layouts, because folding the device is no new visit. A hint
 * follows every coming and going, for which the page isn't drawn again.
 */
export function TodaysHint({ toast, wanted, offersWorkout, children }: TodaysHintProps) {
  const hint = useHint(wanted ? { screen: 'home', todayWorkout: offersWorkout } : null, { toast });
  return <Hint value={hint}>{children}</Hint>;
}

export const useTodaysHint = (): ScreenHint | null => useContext(Hint);
