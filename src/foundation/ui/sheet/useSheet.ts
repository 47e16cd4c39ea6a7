import { useCallback, useMemo, useRef, useState } from 'react';

/**
 * Whether a sheet is open: `<Sheet {...sheet.props} title="…">`. To open another sheet or screen
 * from it, pass a function to `close(…)`: it runs when this sheet has gone.
 */
export function useSheet() {
  const [visible, setVisible] = useState(false);
  const next = useRef<(() => void) | undefined>(undefined);

  const open = useCallback(() => setVisible(true), []);
  const close = useCallback((then?: () => void) => {
    next.current = then;
    setVisible(false);
  }, []);
  const onClose = useCallback(() => close(), [close]);
  const onDismiss = useCallback(() => {
    const then = next.current;
    next.current = undefined;
    then?.();
  }, []);

  return useMemo(
    () => ({ open, close, props: { visible, onClose, onDismiss } }),
    [open, close, visible, onClose, onDismiss],
  );
}
