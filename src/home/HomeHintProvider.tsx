import type { ReactNode } from 'react';

import type { ToastHandle } from '@/foundation/toast/useToast';
import { useHint } from '@/hints/useHint';
import { HintSlotContext, useMemoizedHint } from '@/hints/useHintSlot';

interface HomeHintProviderProps {
  toast: ToastHandle;
  /** The page can be seen, and its user may be taught. */
  wanted: boolean;
  offersWorkout: boolean;
  children: ReactNode;
}

/**
 * Holds the home's hint above its layouts, so that folding the device doesn't count as a new visit. The
 * hint changes whenever the page is shown or left: here that doesn't redraw the page.
 */
export function HomeHintProvider({
  toast,
  wanted,
  offersWorkout,
  children,
}: HomeHintProviderProps) {
  const hint = useHint(wanted ? { screen: 'home', todayWorkout: offersWorkout } : null, { toast });
  return <HintSlotContext value={useMemoizedHint(hint)}>{children}</HintSlotContext>;
}
