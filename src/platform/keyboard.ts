export function onKeyboardShow(_listener: () => void): () => void {
  return () => {};
}

export function onKeyboardHide(_listener: () => void): () => void {
  return () => {};
}

export function hideKeyboard(): void {}

/** How much lower the open keyboard makes the window; a phone's lies over it. */
export function keyboardTakes(): number {
  return 0;
}
