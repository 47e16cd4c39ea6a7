import { useCallback, useRef, useState } from 'react';

/**
 * Whether a sheet is open: `<Sheet {...sheet.props} title="…">`. To open another sheet or screen
 * from it, pass a function to `close(…)`: it runs when this sheet has gone.
 */
export function useSheet(openAtFirst = false) {
  const [visible, setVisible] = useState(openAtFirst);
  const next = useRef<(() => void) | undefined>(undefined);
  const open = useCallback(() => setVisible(true), []);
  function close(then?: () => void) {
    next.current = then;
    setVisible(false);
  }
  function onDismiss() {
    const then = next.current;
    next.current = undefined;
    then?.();
  }
  return { open, close, props: { visible, onClose: () => close(), onDismiss } };
}
