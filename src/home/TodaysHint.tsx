import type { ReactNode } from 'react';

import type { ToastHandle } from '@/foundation/toast/useToast';
import { useHint } from '@/hints/useHint';
import { HintSlotContext, useForCards } from '@/hints/useHintSlot';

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
  return <HintSlotContext value={useForCards(hint)}>{children}</HintSlotContext>;
}
