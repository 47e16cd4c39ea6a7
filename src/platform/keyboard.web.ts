/** No address bar is this high: what takes more of the page is a keyboard. */
const KEYBOARD_MIN_HEIGHT = 160;

let width = 0;
let tallest = 0;
let known: number | null = null;

// Before anybody else hears of the new size.
for (const source of [window, window.visualViewport]) {
  source?.addEventListener('resize', () => void (known = null), { capture: true });
}

/** The page is laid out before it tells its size, so it is asked only after a change. */
export function keyboardTakes(): number {
  known ??= measured();
  return known;
}

/** Browsers don't tell; the page is merely lower than it was at the same width. */
function measured(): number {
  const view = window.visualViewport;
  const height = view ? view.height * view.scale : window.innerHeight;
  // From the same source: while a tablet turns, the others may still tell the old size.
  const across = view ? view.width * view.scale : window.innerWidth;
  if (Math.abs(across - width) > 1) tallest = 0;
  width = across;
  tallest = Math.max(tallest, height);
  const taken = Math.round(tallest - height);
  const isKeyboard = taken > KEYBOARD_MIN_HEIGHT && hasScreenKeyboard();
  return isKeyboard ? taken : 0;
}

export const hasScreenKeyboard = () => window.matchMedia('(pointer: coarse)').matches;

const isOpen = () => keyboardTakes() > 0;

function when(open: boolean, listener: () => void): () => void {
  let was = isOpen();
  const check = () => {
    const now = isOpen();
    if (now === was) return;
    was = now;
    if (now === open) listener();
  };
  window.visualViewport?.addEventListener('resize', check);
  return () => window.visualViewport?.removeEventListener('resize', check);
}

export const onKeyboardShow = (listener: () => void) => when(true, listener);
export const onKeyboardHide = (listener: () => void) => when(false, listener);

/** A button keeps the focus: whatever opens now gives it back there. */
export function hideKeyboard(): void {
  const held = document.activeElement;
  if (held instanceof HTMLInputElement || held instanceof HTMLTextAreaElement) held.blur();
}
