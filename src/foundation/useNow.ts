import { useCallback, useEffect, useState } from 'react';

import type { Subscribe } from '@/foundation/store/listenerGate';
import { useSubscribeWhileVisible } from '@/foundation/store/useSubscribeWhileVisible';

/** The time, told again after every interval. */
export function useNow(intervalMs = 1000): number {
  const [now, setNow] = useState(Date.now);
  const tick = useCallback<Subscribe>(
    listener => {
      const timer = setInterval(listener, intervalMs);
      return () => clearInterval(timer);
    },
    [intervalMs],
  );
  const listen = useSubscribeWhileVisible(tick);
  useEffect(() => listen(() => setNow(Date.now())), [listen]);
  return now;
}
