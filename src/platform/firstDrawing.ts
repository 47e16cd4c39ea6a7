const LONGEST_MS = 1000;

let hasBegun = false;
let isOn = false;
const waiting = new Set<() => void>();

/** The app draws for the first time, from what the phone has kept: all else waits until that stands. */
export function beginFirstDrawing(): void {
  if (hasBegun) return;
  hasBegun = isOn = true;
  setTimeout(endFirstDrawing, LONGEST_MS);
}

export function endFirstDrawing(): void {
  hasBegun = true;
  isOn = false;
  for (const go of waiting) go();
  waiting.clear();
}

export const isFirstDrawing = (): boolean => isOn;

/** At once unless the app is being drawn for the first time; the returned function calls it off. */
export function afterFirstDrawing(go: () => void): () => void {
  if (isOn) waiting.add(go);
  else go();
  return () => void waiting.delete(go);
}
