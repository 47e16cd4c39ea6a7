import { useFocusEffect } from 'expo-router';
import { useCallback } from 'react';

import { bodySizesStore } from '@/body/sizes/bodySizesStore';
import { onForeground } from '@/platform/appState';
import { retryFailedSegments } from '@/session/segmentsStore';
import { useVandelorix } from '@/session/useVandelorix';

/** Gives the function for a pull, which loads what another device has entered. */
export function useBodyRefresh(): () => Promise<unknown> {
  const diaryId = useVandelorix(session => session.selectedProfile?.id);
  const refresh = useVandelorix(session => session.refresh);
  return useCallback(
    () => Promise.all([refresh(), diaryId && bodySizesStore.load(diaryId)]),
    [diaryId, refresh],
  );
}

/**
 * Whenever the screen or the app is opened again, and when the connection is back: sends what waits,
 * and loads what the coach has measured and what could not be loaded before.
 */
export function useFreshBody(): void {
  const diaryId = useVandelorix(session => session.selectedProfile?.id);
  const offline = useVandelorix(session => session.offline);
  const refresh = useVandelorix(session => session.refreshMeasurements);
  useFocusEffect(
    useCallback(() => {
      const load = () => {
        void refresh();
        if (diaryId) void bodySizesStore.load(diaryId);
        if (!offline) retryFailedSegments();
      };
      load();
      return onForeground(load);
    }, [refresh, diaryId, offline]),
  );
}
