import { useState } from 'react';

/**
 * For a sheet that starts anew each time it opens: `isDrawn` stays true until it has slid away, and
 * `opening` is the key of its content. It may be opened again just as it disappears.
 */
export function useSheetMount(visible: boolean, onDismiss?: () => void) {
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
