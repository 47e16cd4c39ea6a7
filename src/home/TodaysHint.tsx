import { createContext, type ReactNode, useContext, useMemo } from 'react';

import type { ToastHandle } from '@/foundation/toast/useToast';
import { type ScreenHint, useHint } from '@/hints/useHint';

type CardHint = Pick<ScreenHint, 'plate' | 'target'>;

const Hint = createContext<CardHint | null>(null);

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
  const { plate, target } = useHint(
    wanted ? { screen: 'home', todayWorkout: offersWorkout } : null,
    { toast },
  );
  const hint = useMemo(() => ({ plate, target }), [plate, target]);
  return <Hint value={hint}>{children}</Hint>;
}

export const useTodaysHint = (): CardHint | null => useContext(Hint);
