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
  // Always the same: the calendar's rings need not be drawn again for it.
  const open = useCallback(() => router.navigate('/streak'), [router]);
  return isOwn ? open : null;
}
