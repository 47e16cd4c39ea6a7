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
export function useOnboarding(): OnboardingContext;
export function useOnboarding<T>(select: (state: OnboardingContext) => T): T;
export function useOnboarding(select: (state: OnboardingContext) => unknown = whole): unknown {
  return useStore(useOnboardingStore(), select);
}

function whole(state: OnboardingContext): OnboardingContext {
  return state;
}
