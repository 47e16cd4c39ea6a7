import { createContext, useContext } from 'react';

import type { Store } from '@/foundation/store/store';
import { useStore } from '@/foundation/store/useStore';
import type { OnboardingContext } from '@/onboarding/onboardingService';

export const OnboardingStore = createContext<Store<OnboardingContext> | null>(null);

/** For what a page does when it is pressed; its functions never change. */
export function useOnboardingStore(): Store<OnboardingContext> {
  const store = useContext(OnboardingStore);
  if (!store) throw new Error('useOnboarding must be used within OnboardingProvider');
  return store;
}

/** The questionnaire's state, or the part of it that `select` picks. */
export const useOnboarding = <T = OnboardingContext>(
  select = whole as (state: OnboardingContext) => T,
): T => useStore(useOnboardingStore(), select);

const whole = (state: OnboardingContext): unknown => state;
