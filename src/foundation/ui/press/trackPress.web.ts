/** Shorter touches show no pressed look: most of them begin to scroll. */
const LOOK_AFTER_MS = 50;
/** A finger that goes further does something else. */
const STILL_PX = 10;
const ENDS = ['pointerup', 'pointercancel'] as const;

interface Touch {
  onLook: (pressed: boolean) => void;
  longAfterMs: number;
  onLong: () => void;
}

/** What one touch needs is set up when it begins: most of what can be pressed never is. */
export function trackPress(
  begin: { clientX: number; clientY: number },
  { onLook, longAfterMs, onLong }: Touch,
): void {
  const look = setTimeout(onLook, LOOK_AFTER_MS, true);
  const long = setTimeout(onLong, LOOK_AFTER_MS + longAfterMs);
  const over = new AbortController();
  const options = { capture: true, signal: over.signal };
  const end = () => {
    over.abort();
    clearTimeout(look);
    clearTimeout(long);
    onLook(false);
  };
  for (const name of ENDS) window.addEventListener(name, end, options);
  const moved = ({ clientX, clientY }: PointerEvent) => {
    if (Math.hypot(clientX - begin.clientX, clientY - begin.clientY) > STILL_PX) end();
  };
  window.addEventListener('pointermove', moved, options);
}
