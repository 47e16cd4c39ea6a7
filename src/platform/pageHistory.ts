/** Calls `close` of a window over the page when the browser's Back is pressed. Phones have their own Back. */
export function closeOnBack(_close: () => void): () => void {
  return () => undefined;
}

/** Keeps the page open when the browser's Back is pressed, and calls `leave`. */
export function holdPage(_leave: () => void): () => void {
  return () => undefined;
}

/** Only a browser keeps the pages that the app had opened before it was loaded anew. */
export function forgetOlderPages(): void {}
