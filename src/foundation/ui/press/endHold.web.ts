/**
 * Called when a held press has opened something. Some browsers press once more when the finger
 * leaves, and that would hit what has just opened.
 */
export function endHold(): void {
  const over = new AbortController();
  const { signal } = over;
  const end = (event: Event) => {
    if (event.type === 'touchend') event.preventDefault();
    over.abort();
  };
  for (const type of ['touchend', 'touchcancel', 'mouseup']) {
    document.addEventListener(type, end, { capture: true, passive: false, signal });
  }
}
