import { useCallback } from 'react';

import { bodySizesStore } from '@/body/sizes/bodySizesStore';
import { retryFailedSegments } from '@/session/bodySegmentsStore';
import { useRefreshOnFocus } from '@/session/useRefreshOnFocus';
import { useVandelorix } from '@/session/useVandelorix';

/** Gives the function for a pull, which loads what another device has entered. */
export function useBodyPullToRefresh(): () => Promise<unknown> {
  const diaryId = useVandelorix(session => session.selectedProfile?.id);
  const refresh = useVandelorix(session => session.refresh);
  return useCallback(
    () => Promise.all([refresh(), diaryId && bodySizesStore.load(diaryId)]),
    [diaryId, refresh],
  );
}

/** Loads what others have measured and what could not be loaded before. */
export function useRefreshBodyOnOpen(): void {
  const refresh = useVandelorix(session => session.refreshMeasurements);
  useRefreshOnFocus(
    useCallback(
      isOffline => {
        void refresh();
        if (!isOffline) retryFailedSegments();
      },
      [refresh],
    ),
  );
}
