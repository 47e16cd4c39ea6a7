export function onKeyboardShow(_listener: () => void): () => void {
  return () => {};
}

export function onKeyboardHide(_listener: () => void): () => void {
  return () => {};
}

export function hideKeyboard(): void {}
