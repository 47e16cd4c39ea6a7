/** A browser has no back button of its own to hand over. */
export function onBackButton(_handler: () => boolean): () => void {
  return () => {};
}
