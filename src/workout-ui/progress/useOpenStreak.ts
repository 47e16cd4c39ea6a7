import { useRouter } from 'expo-router';
import { useCallback } from 'react';

import { isOwnProfile } from '@/session/diaries';
import { useVandelorix } from '@/session/useVandelorix';

/** Null in an athlete's diary: the page of the streak shows only one's own. */
export function useOpenStreak(): (() => void) | null {
  const router = useRouter();
  const isOwn = useVandelorix(
    ({ selectedProfile, session }) =>
      !selectedProfile || isOwnProfile(selectedProfile, session?.user.id),
  );
  const open = useCallback(() => router.navigate('/streak'), [router]);
  return isOwn ? open : null;
}
