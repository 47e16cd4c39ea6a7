import { useEffect } from 'react';

import { useStore } from '@/foundation/store/useStore';
import { askInviteKind, inviteKinds, type InviteKindOrExpired } from '@/onboarding/inviteKindStore';

/** Whom an invitation is for; null while that isn't known, and without a code. */
export function useInviteKind(code: string): InviteKindOrExpired | null {
  useEffect(() => {
    if (code) void askInviteKind(code);
  }, [code]);
  return useStore(inviteKinds, all => all[code] ?? null);
}
