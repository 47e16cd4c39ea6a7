import { useRef, useState } from 'react';

import { redeemErrorMessage } from '@/coach/invites/invites';
import { redeemInvite } from '@/coach/invites/inviteService';
import type { Role } from '@/onboarding/onboardingService';
import { useOnboarding, useOnboardingStore } from '@/onboarding/useOnboarding';
import { useVandelorix } from '@/session/useVandelorix';

/** The code that a coach has given: redeemed at once when signed in, else kept for the registration. */
export function useCoachCode() {
  const { setInvite } = useOnboardingStore().get();
  const signedIn = useOnboarding(state => state.signedIn);
  const invite = useOnboarding(state => state.invite);
  const hasDiary = useOnboarding(state => state.signedIn === true && state.selfProfile !== null);
  const token = useVandelorix(session => session.token);
  const refresh = useVandelorix(session => session.refresh);
  /** Null until something is typed. */
  const [typed, setTyped] = useState<string | null>(null);
  const [error, setError] = useState('');
  const [opened, setOpened] = useState(false);
  const [connecting, setConnecting] = useState(false);
  const running = useRef(false);
  // A code typed here can still be corrected; an invitation's own stands.
  const invited = signedIn === false && invite !== '' && typed === null;
  const asksCode = !invited && (!hasDiary || opened);

  async function redeem(code: string): Promise<boolean> {
    if (!token) return true;
    running.current = true;
    setConnecting(true);
    try {
      await redeemInvite(token, code);
      await refresh();
      setTyped(null);
      return true;
    } catch (failure) {
      setError(redeemErrorMessage(failure));
      return false;
    } finally {
      running.current = false;
      setConnecting(false);
    }
  }

  return {
    code: typed ?? '',
    error,
    connecting,
    invited,
    asksCode,
    hasDiary,
    setCode: (text: string) => {
      setTyped(text);
      setError('');
    },
    askCode: () => setOpened(true),

    /** True when the questionnaire may go on. */
    async connect(role: Role): Promise<boolean> {
      if (running.current) return false;
      setError('');
      if (signedIn === false) {
        if (role !== 'coached') setInvite('');
        else if (typed !== null) setInvite(typed);
        return true;
      }
      const code = role === 'coached' && asksCode ? typed?.trim() : '';
      return code ? redeem(code) : true;
    },
  };
}
