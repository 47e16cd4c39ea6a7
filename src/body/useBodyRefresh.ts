import { useFocusEffect } from 'expo-router';
import { useCallback } from 'react';

import { bodySizesStore } from '@/body/sizes/bodySizesStore';
import { onForeground } from '@/platform/appState';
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

/** Loads what the coach has measured whenever the page or the app is opened again. */
export function useMeasurementsInView(): void {
  const diaryId = useVandelorix(session => session.selectedProfile?.id);
  const offline = useVandelorix(session => session.offline);
  const load = useVandelorix(session => session.refreshMeasurements);
  useFocusEffect(
    useCallback(
      () => {
        void load();
        return onForeground(() => void load());
      },
      // oxlint-disable-next-line react/exhaustive-deps -- asked for each diary, and when the connection is back
      [load, diaryId, offline],
    ),
  );
}
