import type { TextInputInstance } from 'react-native';

/** The next key replaces the text. */
export function selectAll(field: TextInputInstance | null): void {
  if (field instanceof HTMLInputElement) field.select();
}

/** The next key is added to the text. */
export function typeOn(field: TextInputInstance | null, text: string): void {
  if (!(field instanceof HTMLInputElement)) return;
  const toEnd = () => field.setSelectionRange(text.length, text.length);
  toEnd();
  // The text is drawn later, and a field marks its own with the focus.
  setTimeout(toEnd);
}

/** Some browsers keep the text of a field marked after the field was left. */
export function unselect(): void {
  getSelection()?.removeAllRanges();
}

/** A turned window would leave a low field below its edge. Nothing moves if the field is in sight. */
export function keepInSight(field: TextInputInstance | null): () => void {
  if (!(field instanceof HTMLElement)) return () => undefined;
  // Once the rows have their new places.
  const show = () => requestAnimationFrame(() => field.scrollIntoView({ block: 'nearest' }));
  window.addEventListener('resize', show);
  return () => window.removeEventListener('resize', show);
}

/** For a bar whose buttons must not take the focus from a field. */
export const keepsFocus = { onMouseDown: (event: Event) => event.preventDefault() };
