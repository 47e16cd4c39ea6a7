interface MenuRequest {
  button: number;
  target: unknown;
  preventDefault: () => void;
  stopPropagation: () => void;
}

/**
 * Lets a browser's menu key and Shift+F10 open what a held press opens: spread into the props. A finger
 * that holds has opened it already, the right button keeps the browser's own menu, and so does a field
 * for its text.
 */
export function contextMenuKeyProps(open: (() => void) | undefined): object {
  if (!open) return {};
  return {
    onContextMenu(event: MenuRequest) {
      // A key presses no button: that is −1 in some browsers and 0 in others.
      if (event.button > 0 || isField(event.target)) return;
      event.preventDefault();
      event.stopPropagation();
      open();
    },
  };
}

const isField = (target: unknown) =>
  typeof target === 'object' && target !== null && 'selectionStart' in target;
