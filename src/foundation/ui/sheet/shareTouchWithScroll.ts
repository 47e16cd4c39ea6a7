/** A finger on the screen, by its place in the window. */
export interface Finger {
  clientX: number;
  clientY: number;
}

/** On a phone scrolling and gestures share the finger by themselves. */
export function shareTouchWithScroll(
  _area: unknown,
  _isOurs: (finger: Finger) => boolean,
): () => void {
  return () => undefined;
}
