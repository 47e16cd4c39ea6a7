import type { Finger } from '@/foundation/ui/sheet/sharedFinger';

/**
 * Lets the browser scroll up and down with a finger on the area, unless the move is ours. Called
 * whenever the area's gesture was set up: its own setting of this is lost then.
 */
export function shareFinger(area: unknown, isOurs: (finger: Finger) => boolean): () => void {
  if (!(area instanceof HTMLElement)) return () => undefined;
  area.style.touchAction = 'pan-y';

  const keep = (event: TouchEvent) => {
    const [finger] = event.touches;
    if (finger && event.cancelable && !isScrolled(event.target, area) && isOurs(finger)) {
      event.preventDefault();
    }
  };
  area.addEventListener('touchmove', keep, { passive: false });
  return () => area.removeEventListener('touchmove', keep);
}

/** A long note in a sheet scrolls back to its beginning first. */
function isScrolled(target: EventTarget | null, area: Element): boolean {
  let element = target instanceof Element ? target : null;
  while (element && element !== area.parentElement) {
    if (element.scrollTop > 0) return true;
    element = element.parentElement;
  }
  return false;
}
