import { useFocusEffect } from 'expo-router';
import { useCallback } from 'react';

import type { Measurement } from '@/records/accountRecords';
import { retryFailedSegments, segmentsFailed } from '@/session/segmentsStore';
import { useVandelorix } from '@/session/useVandelorix';

/** What failed without a connection is asked for again when the screen is shown or the server is back. */
export function useSegmentRetries() {
  const offline = useVandelorix(session => session.offline);
  useFocusEffect(
    useCallback(() => {
      if (!offline) retryFailedSegments();
    }, [offline]),
  );
}

/** True when the measurement may have segments that could not be loaded. */
export const isUnreachable = (measurement: Measurement | null | undefined): boolean =>
  measurement != null && segmentsFailed(measurement.id);

export const UNREACHABLE = 'Сегменты загрузятся, когда появится связь.';
