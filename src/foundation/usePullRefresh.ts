import { useCallback, useEffect, useRef, useState } from 'react';

export function usePullRefresh(refresh: () => unknown): {
  refreshing: boolean;
  onRefresh: () => void;
} {
  const [refreshing, setRefreshing] = useState(false);
  const shown = useRef(true);

  useEffect(() => {
    shown.current = true;
    return () => void (shown.current = false);
  }, []);

  const onRefresh = useCallback(() => {
    setRefreshing(true);
    // In a task of its own, because the indicator must appear before a heavy reload begins.
    setTimeout(async () => {
      try {
        await refresh();
      } catch {
        // The caller tells its own errors; the indicator only has to stop.
      }
      if (shown.current) setRefreshing(false);
    }, 0);
  }, [refresh]);

  return { refreshing, onRefresh };
}
