import { useMemo, useSyncExternalStore } from 'react';

import { useInSight } from '@/foundation/store/useInSight';
import { useStore } from '@/foundation/store/useStore';
import {
  dismissUpdate,
  restartIntoUpdate,
  updateDismissal,
} from '@/more/updates/bundle/bundleUpdateStore';
import { NO_RELEASE, type ReleaseNotes, releaseOf } from '@/more/updates/notes/releaseNotes';
import { updates } from '@/platform/updates';

export interface PendingUpdate {
  /** A downloaded update waits for a restart. */
  pending: boolean;
  release: ReleaseNotes;
  /** The user has closed the bar. */
  dismissed: boolean;
  dismiss: () => void;
  restart: () => void;
}

const NOTHING: PendingUpdate = {
  pending: false,
  release: NO_RELEASE,
  dismissed: false,
  dismiss: () => {},
  restart: () => {},
};

export function usePendingUpdate(): PendingUpdate {
  const subscribe = useInSight(updates.subscribe);
  const waiting = useSyncExternalStore(subscribe, updates.waiting, updates.waiting);
  const dismissed = useStore(updateDismissal, state => state.dismissed);
  const release = useMemo(() => releaseOf(waiting?.manifest), [waiting]);
  if (!updates.enabled) return NOTHING;
  return {
    pending: waiting !== null,
    release,
    dismissed,
    dismiss: dismissUpdate,
    restart: restartIntoUpdate,
  };
}
