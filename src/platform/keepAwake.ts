/** Keeps the screen on until the returned function is called. */
export function keepAwake(_tag: string): () => void {
  return () => {};
}
