import { useState } from 'react';

import { ignoreSecondTap } from '@/foundation/touchPauseStore';

/**
 * The page of a sheet. Touches pause when it changes, because an accidental second tap would hit
 * something on the next page.
 */
export function useSheetPage<Page>(first: Page) {
  const [page, setPage] = useState(first);
  const turnTo = (next: Page) => {
    ignoreSecondTap();
    setPage(() => next);
  };
  return [page, turnTo] as const;
}
