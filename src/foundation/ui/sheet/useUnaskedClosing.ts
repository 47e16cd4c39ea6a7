import { useEffect, useRef } from 'react';

import { coverPage } from '@/foundation/touchPauseStore';

/**
 * Keeps the page covered for a moment when a sheet closes by itself, after a choice for example. Whoever
 * closes it by the returned function can go on at once.
 */
export function useUnaskedClosing(visible: boolean, onClose: () => void): () => void {
  const isAsked = useRef(false);
  useEffect(() => {
    if (!visible) return;
    isAsked.current = false;
    return () => {
      if (!isAsked.current) coverPage();
    };
  }, [visible]);
  return () => {
    isAsked.current = true;
    onClose();
  };
}
