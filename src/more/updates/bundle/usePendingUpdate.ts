import { useMemo, useSyncExternalStore } from 'react';

import { useStore } from '@/foundation/store/useStore';
import { useSubscribeWhileVisible } from '@/foundation/store/useSubscribeWhileVisible';
import {
  dismissUpdate,
  restartIntoUpdate,
  updateDismissal,
} from '@/more/updates/bundle/bundleUpdateStore';
import { releaseOf } from '@/more/updates/notes/releaseNotes';
import { updates } from '@/platform/updates';

export type PendingUpdate = ReturnType<typeof usePendingUpdate>;

/** The downloaded update that waits for a restart. */
export function usePendingUpdate() {
  const subscribe = useSubscribeWhileVisible(updates.subscribe);
  const waiting = useSyncExternalStore(subscribe, updates.waiting, updates.waiting);
  return {
    pending: waiting !== null,
    release: useMemo(() => releaseOf(waiting?.manifest), [waiting]),
    /** The user has closed the bar. */
    dismissed: useStore(updateDismissal, state => state.dismissed),
    dismiss: dismissUpdate,
    restart: restartIntoUpdate,
  };
}
