import {
  type Href,
  router,
  useGlobalSearchParams,
  useNavigationContainerRef,
  usePathname,
} from 'expo-router';
import { useEffect, useEffectEvent } from 'react';
import type { ReactNode } from 'react';

import { signedIn } from '@/foundation/store/signedInStore';
import { useStore } from '@/foundation/store/useStore';
import { untilDone } from '@/foundation/untilDoneService';
import { forgetOlderPages } from '@/platform/pageHistory';
import { SIGN_IN_AGAIN } from '@/session/authRules';
import { leftDiaries } from '@/session/leftDiariesStore';
import { saveLostPhoto } from '@/session/profilePhotoService';
import { resetTo, takeScreensFrom } from '@/session/resetTo';
import { session } from '@/session/sessionService';
import { SessionStore } from '@/session/useVandelorix';

/** Starts and stops the session service and connects it with the running app. */
export function VandelorixProvider({ children }: { children: ReactNode }) {
  const sharedLink = useSharedLink();
  const screens = useNavigationContainerRef();
  useEffect(() => takeScreensFrom(() => screens.getRootState(), forgetOlderPages), [screens]);
  const toWayIn = useEffectEvent((hasEnded: boolean) =>
    resetTo(router, sharedLink ?? (hasEnded ? SIGN_IN_AGAIN : '/onboarding')),
  );
  useEffect(() => session.start(hasEnded => toWayIn(hasEnded)), []);
  useEffect(() => leftDiaries.start(), []);
  useLostPhoto(useStore(signedIn, now => now.account));
  return <SessionStore value={session.store}>{children}</SessionStore>;
}

function useLostPhoto(account: string | null) {
  useEffect(() => {
    if (!account) return undefined;
    // Once only: the app also comes to the front between a camera's permission and its photo.
    let isSaved = false;
    return untilDone(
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
