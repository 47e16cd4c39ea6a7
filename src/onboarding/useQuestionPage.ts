import { useNavigation, useRouter } from 'expo-router';

import { stepRoutes } from '@/training-data/goals/questionnaire';

type Step = keyof typeof stepRoutes;

/** In the order in which they are asked. */
const STEPS = Object.keys(stepRoutes) as Step[];

/** The frame of a question's page, and the way on from it. */
export function useQuestionPage(question: Exclude<Step, 'done'>) {
  const router = useRouter();
  const navigation = useNavigation();
  const index = STEPS.indexOf(question);
  const before = STEPS[index - 1];
  const next = STEPS[index + 1] ?? 'done';

  /** A second tap, or an upload that ends late, must not open the next page once more. */
  function goOn() {
    if (navigation.isFocused()) router.push(stepRoutes[next]);
  }
  const backTo = before ? stepRoutes[before] : '/onboarding';
  return { goOn, frame: { step: index + 1, backTo, onSkip: goOn } as const };
}
