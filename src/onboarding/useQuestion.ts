import { useNavigation, useRouter } from 'expo-router';

import { placeOf, type Question } from '@/onboarding/questions';

/** The frame of a question's page, and the way on from it. */
export function useQuestion(question: Question) {
  const router = useRouter();
  const navigation = useNavigation();
  const { next, ...place } = placeOf(question);

  /** A second tap, or an upload that ends late, must not open the next page once more. */
  function goOn() {
    if (navigation.isFocused()) router.push(next);
  }
  return { goOn, frame: { ...place, onSkip: goOn } };
}
