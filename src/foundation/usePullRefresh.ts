import { useState } from 'react';

export function usePullRefresh(refresh: () => unknown) {
  const [refreshing, setRefreshing] = useState(false);
  function onRefresh() {
    setRefreshing(true);
    // In a task of its own, because the indicator must appear before a heavy reload begins.
    setTimeout(async () => {
      try {
        await refresh();
      } catch {
        // The caller tells its own errors; the indicator only has to stop.
      }
      setRefreshing(false);
    }, 0);
  }
  return { refreshing, onRefresh };
}
