export function onKeyboardHide(_listener: () => void): () => void {
  return () => {};
}

export function hideKeyboard(): void {}

/** A text field has the focus. */
export const isTyping = () => false;

/** Opens the keyboard for a field that got the focus before its window did. */
export function showKeyboard(): void {}

/** Typing brings a keyboard that takes room on the screen. */
export const hasScreenKeyboard = () => false;

/**
 * By how much the open keyboard makes the window lower; 0 on a phone, where it lies over the
 * window.
 */
export function heightLostToKeyboard(): number {
  return 0;
}

/**
 * Ctrl+Z presses a button that takes something back, as long as it is in sight. In a text field the
 * key stays with what was typed.
 */
export function onUndoKey(_button: unknown, _undo: () => void): () => void {
  return () => {};
}
