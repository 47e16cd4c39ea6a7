import { useRouter } from 'expo-router';
import { useCallback } from 'react';

import { useIsOwnDiary } from '@/session/useDiaries';

/** Null in an athlete's diary: the page of the streak shows only one's own. */
export function useOpenStreak(): (() => void) | null {
  const router = useRouter();
  const isOwn = useIsOwnDiary();
  // Always the same: the calendar's rings need not be drawn again for it.
  const open = useCallback(() => router.navigate('/streak'), [router]);
  return isOwn ? open : null;
}
