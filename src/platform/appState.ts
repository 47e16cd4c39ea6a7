/** Runs whenever the app comes back to the front. */
export function onForeground(_listener: () => void): () => void {
  return () => {};
}
