import { useEffect, useRef } from 'react';

import { AFTER_SAVING_MS, coverPage } from '@/foundation/touchPauseStore';

/**
 * For a sheet that closes by itself when it has saved, above something that can't be undone: the page
 * then takes no taps for a moment. Whoever closes it by the returned function can go on at once.
 */
export function useCoverOnAutoClose(visible: boolean, onClose: () => void): () => void {
  const isAsked = useRef(false);
  useEffect(() => {
    if (!visible) return;
    isAsked.current = false;
    return () => {
      if (!isAsked.current) coverPage(AFTER_SAVING_MS);
    };
  }, [visible]);
  return () => {
    isAsked.current = true;
    onClose();
  };
}
