import { useRouter } from 'expo-router';
import { useEffect } from 'react';

import { getAuthToken } from '@/api/authToken';
import { type AuthLinkParams, useAuthLinkParams } from '@/session/useAuthLinkParams';

/**
 * What the address of a page for people without an account brings. It may be an old one, opened for somebody else: who
 * is signed in when it opens is asked by the invitation's own page, and sets nobody's new password.
 */
export function useSignInLink(): AuthLinkParams {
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
