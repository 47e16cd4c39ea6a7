export function onKeyboardShow(_listener: () => void): () => void {
  return () => {};
}

export function onKeyboardHide(_listener: () => void): () => void {
  return () => {};
}

export function hideKeyboard(): void {}

/** Typing brings a keyboard that takes room on the screen. */
export const hasScreenKeyboard = () => false;

/** How much lower the open keyboard makes the window; a phone's lies over it. */
export function keyboardTakes(): number {
  return 0;
}
