import { usePathname } from 'expo-router';
import { type ReactNode, useEffect, useState } from 'react';

import { useStore } from '@/foundation/store/useStore';
import { createOnboarding } from '@/onboarding/onboardingService';
import { OnboardingStore } from '@/onboarding/useOnboarding';
import { session } from '@/session/sessionService';

/** Holds the answers for as long as the questionnaire is open. */
export function OnboardingProvider({ children }: { children: ReactNode }) {
  const [onboarding] = useState(() => createOnboarding(session.store));
  const signedIn = useStore(onboarding.store, state => state.signedIn);
  const ready = useStore(onboarding.store, state => state.ready);
  const path = usePathname();

  useEffect(() => onboarding.start(), [onboarding]);
  useEffect(() => onboarding.rememberRoute(path), [onboarding, path, signedIn]);

  return <OnboardingStore value={onboarding.store}>{ready && children}</OnboardingStore>;
}
