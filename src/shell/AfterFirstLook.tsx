import { type ReactNode, useEffect, useState } from 'react';

import { firstLook, wasLookedAt } from '@/platform/firstLook';

/** Nothing begins in a browser's tab that was opened in the background. */
export function AfterFirstLook({ children }: { children: ReactNode }) {
  const [isSeen, setSeen] = useState(wasLookedAt);
  useEffect(() => void firstLook().then(() => setSeen(true)), []);
  return isSeen && children;
}
