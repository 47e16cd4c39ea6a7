import { renewPage } from '@/platform/renewPage';

const AGAIN_MS = 2000;

let loading: Promise<typeof import('./otherScreens')> | undefined;

async function load() {
  for (;;) {
    try {
      return await import('./otherScreens');
    } catch {
      void renewPage();
      await new Promise(resolve => setTimeout(resolve, AGAIN_MS));
    }
  }
}

/** All screens but the home. Browsers fetch them as a second script; without a signal they ask again. */
export const loadOtherScreens = () => (loading ??= load());
