import { useCallback } from 'react';

import { bodySizesStore } from '@/body/sizes/bodySizesStore';
import { useVandelorix } from '@/session/useVandelorix';

/** What another device has entered comes with a pull. */
export function useBodyRefresh(): () => Promise<unknown> {
  const diaryId = useVandelorix(session => session.selectedProfile?.id);
  const refresh = useVandelorix(session => session.refresh);
  return useCallback(
    () => Promise.all([refresh(), diaryId && bodySizesStore.load(diaryId)]),
    [diaryId, refresh],
  );
}
