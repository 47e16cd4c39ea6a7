import { useState } from 'react';

import { pauseTouches } from '@/foundation/touchPauseStore';

/** The page of a sheet. A second hit must not choose what the next page brings under the finger. */
export function useSheetPage<Page>(first: Page) {
  const [page, setPage] = useState(first);
  const turnTo = (next: Page) => {
    pauseTouches();
    setPage(() => next);
  };
  return [page, turnTo] as const;
}
