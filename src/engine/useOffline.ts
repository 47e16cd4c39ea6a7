import { useSyncExternalStore } from 'react';

import { isConnectionLost, onConnectionChange } from '@/api/connection';
import { useSubscribeWhileVisible } from '@/foundation/store/useSubscribeWhileVisible';

/** Whether what was sent last has found no server, whatever it was. It stays so until there is an answer. */
export const useOffline = (): boolean =>
  useSyncExternalStore(
    useSubscribeWhileVisible(onConnectionChange),
    isConnectionLost,
    isConnectionLost,
  );
