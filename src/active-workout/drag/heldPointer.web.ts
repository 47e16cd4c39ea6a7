import { shareFinger } from '@/foundation/ui/sharedFinger';

/**
 * Keeps the finger on a lifted area: a browser would take it to scroll the page, and would press
 * what lies under the pointer when it is released. Its moves go straight to the card in the hand:
 * the gesture would measure the page several times for each of them.
 */
export function holdPointer(
  area: unknown,
  isHeld: () => boolean,
  onMove: (y: number) => void,
): () => void {
  if (!(area instanceof HTMLElement)) return () => undefined;
  const release = shareFinger(area, isHeld);
  const over = new AbortController();
  let dragged = false;
  area.addEventListener('pointerdown', () => void (dragged = false), { signal: over.signal });
  area.addEventListener(
    'pointermove',
    event => {
      if (!isHeld()) return;
      event.stopPropagation();
      if (event.isPrimary) onMove(event.clientY);
    },
    { signal: over.signal },
  );
  area.addEventListener('pointerup', () => void (dragged = isHeld()), {
    capture: true,
    signal: over.signal,
  });
  area.addEventListener(
    'click',
    event => {
      if (dragged) event.stopPropagation();
      dragged = false;
    },
    { capture: true, signal: over.signal },
  );
  return () => {
    release();
    over.abort();
  };
}
