import { router } from 'expo-router';
import { useContext } from 'react';

import { SightContext } from '@/foundation/store/useInSight';
import { placeOf, type Question } from '@/onboarding/questions';

/**
 * The frame of a question's page, and the way on from it. It asks the router for nothing that changes
 * when the page is shown: prepared beforehand, the page must not be drawn once more then.
 */
export function useQuestion(question: Question) {
  const sight = useContext(SightContext);
  const { step, backTo, next } = placeOf(question);

  /** A second tap, or an upload that ends late, must not open the next page once more. */
  function goOn() {
    if (sight?.isSeen()) router.push(next);
  }
  return { goOn, frame: { step, backTo, next, onSkip: goOn } };
}
