import { useCallback, useEffect, useRef, useState } from 'react';

import { apiClient } from '@/api/client';
import { sameContent } from '@/foundation/store/sameContent';
import type { ProfileAccessEntry } from '@/records/accountRecords';
import { useVandelorix } from '@/session/useVandelorix';

interface MyCoaches {
  /** Null until the server has answered. */
  coaches: ProfileAccessEntry[] | null;
  /** Asks anew; never fails, and without an answer the list stays. */
  load: () => Promise<void>;
  /** The server has answered, or will not for now. */
  settled: boolean;
}

/** Who coaches the account's own diary; without an id nothing is asked. */
export function useMyCoaches(profileId: string | null): MyCoaches {
  const token = useVandelorix(session => session.token);
  const userId = useVandelorix(({ session }) => session?.user.id);
  const [coaches, setCoaches] = useState<ProfileAccessEntry[] | null>(null);
  const [settled, setSettled] = useState(false);
  const newest = useRef({});

  const load = useCallback(() => {
    if (!token || !profileId) return Promise.resolve();
    const mine = (newest.current = {});
    const asked = apiClient.profileAccess(token, profileId).catch(() => null);
    return asked.then(answer => {
      // Only the newest answer counts, because an older one may still name a coach who has just
      // been disconnected.
      if (mine !== newest.current) return;
      const items = answer?.items;
      if (items) {
        const found = items.filter(one => isCoach(one) && one.user_id !== userId);
        // The same answer again redraws nothing.
        setCoaches(known => (sameContent(found, known) ? known : found));
      }
      setSettled(true);
    });
  }, [token, profileId, userId]);

  useEffect(() => {
    void load();
    return () => {
      newest.current = {};
    };
  }, [load]);
  return { coaches, load, settled };
}

const isCoach = ({ relationship }: ProfileAccessEntry) => relationship === 'coach';
