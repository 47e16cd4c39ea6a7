import { useState } from 'react';

import { useWorkout } from '@/engine/useWorkout';

/** Whether the server could not be reached last time. It stays so until a new try has ended. */
export function useOffline(): boolean {
  const state = useWorkout(store => store.syncState);
  const [offline, setOffline] = useState(state === 'offline');
  if (state !== 'syncing' && offline !== (state === 'offline')) setOffline(!offline);
  return offline;
}
