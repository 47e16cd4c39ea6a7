import { createKeptTexts } from '@/foundation/store/keptTextsStore';
import { secureStore } from '@/platform/secureStore';

/** How the user trains; "invite" means with a coach. */
export type OnboardingScenario = 'self' | 'invite' | 'coach';

const KEY = 'vandelorix-onboarding-scenario';
const texts = createKeptTexts(secureStore);

export const getOnboardingScenario = (): Promise<string | null> => texts.read(KEY);

export const setOnboardingScenario = (scenario: OnboardingScenario): Promise<void> =>
  texts.write(KEY, scenario);
