import { useLocalSearchParams } from 'expo-router';
import { useMemo } from 'react';

export interface AuthLinkParams {
  /** Invitation code; empty without one. */
  invite: string;
  /** One-time token of a link that sets a password; empty without one. */
  setup: string;
}

/** The same object until one of the two changes, so that a caller acts once for each link. */
export function useAuthLinkParams(): AuthLinkParams {
  const params = useLocalSearchParams<{ invite?: string | string[]; setup?: string | string[] }>();
  const invite = first(params.invite);
  const setup = first(params.setup);
  return useMemo(() => ({ invite, setup }), [invite, setup]);
}

function first(value: string | string[] = ''): string {
  return ((Array.isArray(value) ? value[0] : value) ?? '').trim();
}
