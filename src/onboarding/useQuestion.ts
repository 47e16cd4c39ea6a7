import { useNavigation, useRouter } from 'expo-router';

import { placeOf, type Question } from '@/onboarding/questions';
import { usePreparedPage } from '@/onboarding/usePreparedPage';

/** The frame of a question's page, and the way on from it. */
export function useQuestion(question: Question) {
  const router = useRouter();
  const navigation = useNavigation();
  const { step, backTo, next } = placeOf(question);
  usePreparedPage(next);

  /** A second tap, or an upload that ends late, must not open the next page once more. */
  function goOn() {
    if (navigation.isFocused()) router.push(next);
  }
  return { goOn, frame: { step, backTo, onSkip: goOn } };
}
