/** Shorter touches show no pressed look: most of them begin to scroll. */
const LOOK_AFTER_MS = 50;
/** A finger that goes further does something else. */
const STILL_PX = 10;
const ENDS = ['pointerup', 'pointercancel'] as const;

interface Held {
  x: number;
  y: number;
  longAfterMs: number;
  onLook: (pressed: boolean) => void;
  onLong: () => void;
}

/** What one touch needs is set up when it begins: most of what can be pressed never is. */
export function holdPress({ x, y, longAfterMs, onLook, onLong }: Held): void {
  const look = setTimeout(onLook, LOOK_AFTER_MS, true);
  const long = setTimeout(onLong, LOOK_AFTER_MS + longAfterMs);
  const end = () => {
    window.removeEventListener('pointermove', moved, true);
    for (const name of ENDS) window.removeEventListener(name, end, true);
    clearTimeout(look);
    clearTimeout(long);
    onLook(false);
  };
  const moved = (event: PointerEvent) => {
    if (Math.hypot(event.clientX - x, event.clientY - y) > STILL_PX) end();
  };
  window.addEventListener('pointermove', moved, true);
  for (const name of ENDS) window.addEventListener(name, end, true);
}

/** The click that ends a long touch lands on whatever has opened under the finger meanwhile. */
export function dropClickOfTouch(): void {
  const over = new AbortController();
  const options = { capture: true, signal: over.signal };
  const drop = (event: Event) => {
    event.preventDefault();
    event.stopPropagation();
    over.abort();
  };
  window.addEventListener('click', drop, options);
  // Not every browser sends one: the next touch or key is a new one.
  for (const name of ['pointerdown', 'keydown'] as const) {
    window.addEventListener(name, () => over.abort(), options);
  }
}
