import { useSegments } from 'expo-router';
import { useEffect } from 'react';

import { profileToRestore } from '@/coach/frame/diaryScope';
import { useOwnProfile } from '@/session/useDiaries';
import { useVandelorix } from '@/session/useVandelorix';

/** Opens one's own diary again as soon as a coach leaves the athlete's screens. */
export function ProfileScope() {
  const segment: string | undefined = useSegments()[0];
  const selected = useVandelorix(session => session.selectedProfile);
  const userId = useVandelorix(({ session }) => session?.user.id);
  const selectProfile = useVandelorix(session => session.selectProfile);
  const own = useOwnProfile();
  const wanted = profileToRestore(segment, selected, own, userId);
  const wantedId = wanted?.id;

  useEffect(() => {
    if (wanted) void selectProfile(wanted);
    // A new record of the same diary is no reason to select it once more.
    // oxlint-disable-next-line react-hooks/exhaustive-deps
  }, [wantedId]);
  return null;
}
