import { useEffect, useState } from 'react';

import { Notice } from '@/foundation/ui/Notice';

/** Usually the screen is there at once, and a text would only flicker. */
const QUIET_MS = 1000;

/** Stands in a browser for a screen whose script has not arrived yet. */
export function ScreenComing() {
  const [isLate, setLate] = useState(false);
  useEffect(() => {
    const timer = setTimeout(() => setLate(true), QUIET_MS);
    return () => clearTimeout(timer);
  }, []);
  return isLate ? (
    <Notice title="Загрузка…" text="Если связи нет, экран откроется, как только она появится." />
  ) : null;
}
