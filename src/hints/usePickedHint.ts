import { useIsFocused } from 'expo-router';
import { useCallback, useState } from 'react';

import {
  type HintAccount,
  type HintScreenFacts,
  HINTS,
  type HintSpec,
  pickHint,
} from '@/hints/hintCatalogue';

interface PickedHint extends Pick<HintSpec, 'key' | 'text'> {
  /** The very first hint doesn't offer to switch hints off. */
  offAllowed: boolean;
}

/**
 * The hint of this visit to a screen. It is picked when the screen opens: when it is in front, has
 * drawn its content and all is known that hints depend on. What becomes due later waits for the next
 * visit, so that nothing moves under the finger.
 */
export function usePickedHint(
  facts: HintScreenFacts | null,
  account: HintAccount,
  isBlocked: boolean,
) {
  const { ready, own, doneWorkouts, shown } = account;
  const isAccountKnown = ready && (!own || doneWorkouts !== null);
  const isOpen = useIsFocused() && facts !== null && isAccountKnown;

  function pick(): PickedHint | null {
    const hint = isOpen ? pickHint(facts, account, isBlocked) : null;
    return hint && { ...hint, offAllowed: HINTS.some(({ key }) => shown.includes(key)) };
  }
  const [visit, setVisit] = useState(() => ({ isOpen, number: 0, hint: pick() }));
  if (isOpen && !visit.isOpen) setVisit({ isOpen, number: visit.number + 1, hint: pick() });
  // The hint still stands while the screen is left.
  if (!isOpen && visit.isOpen) setVisit({ ...visit, isOpen });

  /** Null puts the hint away. */
  const setHint = useCallback((hint: PickedHint | null) => setVisit(now => ({ ...now, hint })), []);
  return { visit: visit.number, hint: visit.hint, setHint };
}
