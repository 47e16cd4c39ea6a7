import { useState } from 'react';

/**
 * For a sheet that begins anew at each opening: it is drawn from then until it has slid away, and
 * `opening` is its key. A press may open it again at the very moment in which it has gone.
 */
export function useSheetLife(visible: boolean, onDismiss?: () => void) {
  const [life, setLife] = useState({ visible, isDrawn: visible, opening: 0 });
  if (visible !== life.visible) {
    setLife({ visible, isDrawn: true, opening: life.opening + (visible ? 1 : 0) });
  }
  return {
    isDrawn: life.isDrawn,
    opening: life.opening,
    onDismiss() {
      setLife(last => ({ ...last, isDrawn: last.visible }));
      onDismiss?.();
    },
  };
}
