import { letFingerScroll } from '@/foundation/ui/press/pageRules.web';
import type { Finger } from '@/foundation/ui/sheet/shareTouchWithScroll';

/** Lets the browser scroll up and down with a finger on the area, unless `isOurs` claims the move. */
export function shareTouchWithScroll(
  area: unknown,
  isOurs: (finger: Finger) => boolean,
): () => void {
  if (!(area instanceof HTMLElement)) return () => undefined;
  letFingerScroll(area);

  const keep = (event: TouchEvent) => {
    const [finger] = event.touches;
    if (finger && event.cancelable && !isScrolled(event.target, area) && isOurs(finger)) {
      event.preventDefault();
    }
  };
  area.addEventListener('touchmove', keep, { passive: false });
  return () => area.removeEventListener('touchmove', keep);
}

/**
 * True when something under the finger is scrolled down: a long note in a sheet scrolls back to its
 * beginning before the sheet moves.
 */
function isScrolled(target: EventTarget | null, area: Element): boolean {
  let element = target instanceof Element ? target : null;
  while (element && element !== area.parentElement) {
    if (element.scrollTop > 0) return true;
    element = element.parentElement;
  }
  return false;
}
