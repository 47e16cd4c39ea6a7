export interface MenuRequest {
  button: number;
  target: unknown;
  defaultPrevented: boolean;
  preventDefault: () => void;
}

/** Lets a browser's menu key and Shift+F10 open what a held press opens: spread into the props. */
export function menuKey(open: (() => void) | null | undefined): {
  onContextMenu?: (event: MenuRequest) => void;
} {
  return open ? { onContextMenu: event => answerMenuKey(event, open) } : {};
}

/**
 * A finger that holds has opened the menu already, the right button keeps the browser's own, and so
 * does a field for its text.
 */
export function answerMenuKey(event: MenuRequest, open: () => void): void {
  // A key presses no button: that is −1 in some browsers and 0 in others.
  if (event.button > 0 || event.defaultPrevented || isField(event.target)) return;
  event.preventDefault();
  open();
}

const isField = (target: unknown) =>
  typeof target === 'object' && target !== null && 'selectionStart' in target;
