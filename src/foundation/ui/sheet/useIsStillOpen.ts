import { useCallback, useLayoutEffect, useRef, useState } from 'react';

/**
 * For a sheet that waits for an answer. The returned function tells whether the sheet has stayed
 * open since it was drawn with it: a late answer must not close what the user has opened meanwhile.
 */
export function useIsStillOpen(visible: boolean): () => boolean {
  const [opening, setOpening] = useState({ visible });
  if (opening.visible !== visible) setOpening({ visible });
  const newest = useRef<typeof opening | null>(null);
  useLayoutEffect(() => {
    newest.current = opening;
    return () => void (newest.current = null);
  }, [opening]);
  return useCallback(() => opening.visible && newest.current === opening, [opening]);
}
