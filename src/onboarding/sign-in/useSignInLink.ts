import { useRouter } from 'expo-router';
import { useEffect } from 'react';

import { getAuthToken } from '@/api/authToken';
import { type AuthLinkParams, useAuthLinkParams } from '@/session/useAuthLinkParams';

/**
 * What the address of a page for people without an account brings. Who is signed in when it opens is asked by the
 * invitation's own page: the address may be an old one, opened for somebody else.
 */
export function useSignInLink(): AuthLinkParams {
  const router = useRouter();
  const link = useAuthLinkParams();
  const { invite } = link;

  useEffect(() => {
    let current = true;
    async function lead() {
      const token = invite && (await getAuthToken().catch(() => null));
      if (token && current) {
        router.replace({ pathname: '/join', params: { code: invite, ask: '1' } });
      }
    }
    void lead();
    return () => void (current = false);
  }, [invite, router]);

  return link;
}
