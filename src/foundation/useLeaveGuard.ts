import { useIsFocused, usePreventRemove } from 'expo-router';
import { useEffect, useEffectEvent, useState } from 'react';

import { AFTER_SAVING_MS, ignoreSecondTap } from '@/foundation/touchPauseStore';
import { confirmAction } from '@/foundation/ui/sheet/confirmActionService';
import { holdPage } from '@/platform/pageHistory';

/** A button's, the system's and the browser's way back. */
const BACK = new Set(['GO_BACK', 'POP', 'RESET']);

/**
 * Every way back leads one step back while there is one; any other way out asks before unsaved
 * changes are lost. The returned function lets the screen go without a question.
 */
export function useLeaveGuard(
  goBack: () => void,
  stepBack: (() => void) | null,
  isChanged: boolean,
  message?: string,
): () => void {
  const [isLeaving, setLeaving] = useState(false);
  const isHeld = (stepBack !== null || isChanged) && !isLeaving;
  const allow = usePreventRemove(isHeld, ({ data, repeat }) => {
    const leave = () => {
      setLeaving(true);
      repeat();
    };
    if (stepBack && BACK.has(data.action.type)) stepBack();
    else if (isChanged) confirmAction('Выйти без сохранения?', 'Выйти', leave, message);
    else leave();
  });
  // The browser's does what the page's own does: after a reload the router knows of no page before this one.
  const leave = useEffectEvent(stepBack ?? goBack);
  const holds = useIsFocused() && isHeld;
  // Otherwise the browser would still be on its way back here while the question opens.
  useEffect(() => (holds ? holdPage(() => leave()) : undefined), [holds]);
  return () => {
    ignoreSecondTap(AFTER_SAVING_MS);
    setLeaving(true);
    allow();
  };
}
