import { shareTouchWithScroll } from '@/foundation/ui/sheet/shareTouchWithScroll';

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
  const endSharing = shareTouchWithScroll(area, isHeld);
  const over = new AbortController();
  let dragged = false;
  // The finger that holds the card. It needn't be the first one on the screen, because a thumb may
  // rest beside the list.
  let finger: number | null = null;
  const listen = <Type extends keyof HTMLElementEventMap>(
    type: Type,
    answer: (event: HTMLElementEventMap[Type]) => void,
    capture = false,
  ) => area.addEventListener(type, answer, { capture, signal: over.signal });

  listen('pointerdown', event => {
    dragged = false;
    if (!isHeld()) finger = event.pointerId;
  });
  listen('pointermove', event => {
    if (!isHeld()) return;
    event.stopPropagation();
    finger ??= event.pointerId;
    if (event.pointerId === finger) onMove(event.clientY);
    // The area captures the finger, because the pressed part inside of it may be removed, and the
    // release would be lost.
    if (!area.hasPointerCapture(event.pointerId)) area.setPointerCapture(event.pointerId);
  });
  listen('lostpointercapture', event => {
    // The area itself has captured the finger, which the gesture must not take for its end.
    if (event.target !== area && area.hasPointerCapture(event.pointerId)) event.stopPropagation();
  });
  const release = (event: PointerEvent) => {
    dragged = isHeld();
    if (event.pointerId === finger) finger = null; // Another one may still hold the card.
  };
  listen('pointerup', release, true);
  const click = (event: Event) => {
    if (dragged) event.stopPropagation();
    dragged = false;
  };
  listen('click', click, true);
  return () => {
    endSharing();
    over.abort();
  };
}
