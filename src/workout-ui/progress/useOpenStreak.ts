import { useRouter } from 'expo-router';

import { isOwnProfile } from '@/session/diaries';
import { useVandelorix } from '@/session/useVandelorix';

/** Null in an athlete's diary: the page of the streak shows only one's own. */
export function useOpenStreak(): (() => void) | null {
  const router = useRouter();
  const isOwn = useVandelorix(
    ({ selectedProfile, session }) =>
      !selectedProfile || isOwnProfile(selectedProfile, session?.user.id),
  );
  return isOwn ? () => router.navigate('/streak') : null;
}
