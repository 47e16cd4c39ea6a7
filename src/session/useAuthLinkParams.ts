import { useLocalSearchParams } from 'expo-router';
import { useMemo } from 'react';

import { codeIn } from '@/session/inviteCode';

export interface AuthLinkParams {
  /** Invitation code; empty without one. */
  invite: string;
  /** One-time token of a link that sets a password; empty without one. */
  setup: string;
}

/** The same object until one of the two changes, so that a caller acts once for each link. */
export function useAuthLinkParams(): AuthLinkParams {
  const params = useLocalSearchParams<{ invite?: string | string[]; setup?: string | string[] }>();
  const invite = codeIn(linkParam(params.invite));
  const setup = linkParam(params.setup);
  return useMemo(() => ({ invite, setup }), [invite, setup]);
}

/** A link may name a parameter several times: the first one counts. */
export function linkParam(value?: string | string[]): string {
  return [value].flat()[0]?.trim() ?? '';
}
