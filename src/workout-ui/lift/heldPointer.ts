/** On a phone a lifted area keeps the finger by itself. */
export function holdPointer(
  _area: unknown,
  _isHeld: () => boolean,
  _onMove: (y: number) => void,
): () => void {
  return () => undefined;
}
