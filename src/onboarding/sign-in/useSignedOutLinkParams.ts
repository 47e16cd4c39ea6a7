import { useRouter } from 'expo-router';
import { useEffect } from 'react';

import { getAuthToken } from '@/api/authTokenStorage';
import { type AuthLinkParams, useAuthLinkParams } from '@/session/useAuthLinkParams';

/**
 * The parameters of a link to a page for people without an account. If somebody is signed in already, an
 * invitation opens its own page, which asks first, and a link for a new password only opens the app.
 */
export function useSignedOutLinkParams(): AuthLinkParams {
  const router = useRouter();
  const link = useAuthLinkParams();

  useEffect(() => {
    let current = true;
    async function lead({ invite, setup }: AuthLinkParams) {
      const token = (invite || setup) && (await getAuthToken().catch(() => null));
      if (!token || !current) return;
      router.replace(setup ? '/' : { pathname: '/join', params: { code: invite, ask: '1' } });
    }
    void lead(link);
    return () => void (current = false);
  }, [link, router]);

  return link;
}
