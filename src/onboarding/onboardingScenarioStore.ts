import { createTextStorage } from '@/foundation/store/textStorageService';
import { secureStore } from '@/platform/secureStore';

/** How the user trains; "invite" means with a coach. */
export type OnboardingScenario = 'self' | 'invite' | 'coach';

const KEY = 'vandelorix-onboarding-scenario';
const texts = createTextStorage(secureStore);

export const getOnboardingScenario = (): Promise<string | null> => texts.read(KEY);

export const setOnboardingScenario = (scenario: OnboardingScenario): Promise<void> =>
  texts.write(KEY, scenario);
