import { useFocusEffect } from 'expo-router';
import { useCallback } from 'react';

import { retryFailedSegments } from '@/session/segmentsStore';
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
