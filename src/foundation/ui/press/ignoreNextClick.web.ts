/**
 * Called when a held press has opened something. Browsers press once more when the finger or the
 * mouse's button is let go, and that would hit what has just opened.
 */
export function ignoreNextClick(): void {
  const over = new AbortController();
  const options = { capture: true, passive: false, signal: over.signal };
  const stop = () => over.abort();
  const drop = (event: Event) => {
    event.preventDefault();
    event.stopPropagation();
    stop();
  };
  window.addEventListener('click', drop, options);
  window.addEventListener('touchend', event => event.preventDefault(), options);
  // Not every browser presses: the next touch or key is a new one.
  for (const name of ['pointerdown', 'keydown']) window.addEventListener(name, stop, options);
}
