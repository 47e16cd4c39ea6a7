import {
  type Href,
  router,
  useGlobalSearchParams,
  useNavigationContainerRef,
  usePathname,
} from 'expo-router';
import { useEffect, useEffectEvent } from 'react';
import type { ReactNode } from 'react';

import { retryUntilDone } from '@/foundation/retryUntilDoneService';
import { signedIn } from '@/foundation/store/currentAccountStore';
import { useStore } from '@/foundation/store/useStore';
import { forgetOlderPages } from '@/platform/pageHistory';
import { SIGN_IN_AGAIN_HREF } from '@/session/authRules';
import { leftDiaryCleanup } from '@/session/leftDiaryCleanupService';
import { saveLostPhoto } from '@/session/profilePhotoService';
import { resetTo, registerOpenScreens } from '@/session/resetTo';
import { session } from '@/session/sessionService';
import { SessionStoreContext } from '@/session/useVandelorix';

/** Starts and stops the session service and connects it with the running app. */
export function VandelorixProvider({ children }: { children: ReactNode }) {
  const sharedLink = useSharedLink();
  const screens = useNavigationContainerRef();
  useEffect(() => registerOpenScreens(() => screens.getRootState(), forgetOlderPages), [screens]);
  const toWayIn = useEffectEvent((hasEnded: boolean) =>
    resetTo(router, sharedLink ?? (hasEnded ? SIGN_IN_AGAIN_HREF : '/onboarding')),
  );
  useEffect(() => session.start(hasEnded => toWayIn(hasEnded)), []);
  useEffect(() => leftDiaryCleanup.start(), []);
  useLostPhoto(useStore(signedIn, now => now.account));
  return <SessionStoreContext value={session.store}>{children}</SessionStoreContext>;
}

function useLostPhoto(account: string | null) {
  useEffect(() => {
    if (!account) return undefined;
    // Once only: the app also comes to the front between a camera's permission and its photo.
    let isSaved = false;
    return retryUntilDone(
      async () => (isSaved ||= await saveLostPhoto(session.store.get().updateSession)),
    );
  }, [account]);
}

/**
 * The address of a shared link or an invitation that is open. Its page asks to sign in by itself, so an expired
 * session must not lead away from it.
 */
function useSharedLink(): Href | null {
  const path = usePathname();
  const { '#': fragment, code } = useGlobalSearchParams<{ '#'?: string; code?: string }>();
  if (path === '/join' && code) return { pathname: path, params: { code } };
  return path === '/share' && fragment ? `/share#${fragment}` : null;
}
