import { createContext, useContext } from 'react';

import type { Store } from '@/foundation/store/store';
import { useStore } from '@/foundation/store/useStore';
import type { OnboardingContext } from '@/onboarding/onboardingService';

export const OnboardingStoreContext = createContext<Store<OnboardingContext> | null>(null);

/** For event handlers: it doesn't redraw the page, and its functions never change. */
export function useOnboardingStore(): Store<OnboardingContext> {
  const store = useContext(OnboardingStoreContext);
  if (!store) throw new Error('useOnboarding must be used within OnboardingProvider');
  return store;
}

/** The questionnaire's state, or the part of it that `select` picks. */
export const useOnboarding = <T = OnboardingContext>(
  select = whole as (state: OnboardingContext) => T,
): T => useStore(useOnboardingStore(), select);

const whole = (state: OnboardingContext): unknown => state;
