import { shareFinger } from '@/foundation/ui/sheet/sharedFinger';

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
  // The finger that holds the card. It needn't be the first one on the screen, because a thumb may
  // rest beside the list.
  let finger: number | null = null;
  area.addEventListener(
    'pointerdown',
    event => {
      dragged = false;
      if (!isHeld()) finger = event.pointerId;
    },
    { signal: over.signal },
  );
  area.addEventListener(
    'pointermove',
    event => {
      if (!isHeld()) return;
      event.stopPropagation();
      finger ??= event.pointerId;
      if (event.pointerId === finger) onMove(event.clientY);
      // The area captures the finger, because the pressed part inside of it may be removed, and the
      // release would be lost.
      if (!area.hasPointerCapture(event.pointerId)) area.setPointerCapture(event.pointerId);
    },
    { signal: over.signal },
  );
  area.addEventListener(
    'lostpointercapture',
    event => {
      // The area itself has captured the finger, which the gesture must not take for its end.
      if (event.target !== area && area.hasPointerCapture(event.pointerId)) event.stopPropagation();
    },
    { signal: over.signal },
  );
  area.addEventListener(
    'pointerup',
    event => {
      dragged = isHeld();
      if (event.pointerId === finger) finger = null; // Another one may still hold the card.
    },
    { capture: true, signal: over.signal },
  );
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
