import type { GestureResponderEvent, TextInputInstance } from 'react-native';

/** Selects the text, so that the next key replaces it. */
export function selectAll(field: TextInputInstance | null): void {
  if (field instanceof HTMLInputElement) field.select();
}

/** Puts the cursor at the end, so that the next key adds to the text. */
export function moveCursorToEnd(field: TextInputInstance | null): void {
  if (!(field instanceof HTMLInputElement)) return;
  // As after a key: a field that got the focus selects its text once more if nothing was typed.
  field.dispatchEvent(new Event('input'));
  field.setSelectionRange(field.value.length, field.value.length);
}

/** Some browsers keep the text of a field marked after the field was left. */
export function unselect(): void {
  getSelection()?.removeAllRanges();
}

/** Keeps a button in sight that was pressed by a key and has moved itself elsewhere. */
export function keepPressedButtonVisible({ currentTarget }: GestureResponderEvent): void {
  const button: unknown = currentTarget;
  if (!(button instanceof Element) || !button.matches(':focus-visible')) return;
  requestAnimationFrame(() => button.scrollIntoView({ block: 'center' }));
}

/** For buttons that must not take the focus from a field, or the bar in which they stand. */
export const keepFocusProps = { onMouseDown: (event: Event) => event.preventDefault() };

/**
 * Whether the focus is in this part of the page and was brought there by keys: a mouse or a finger
 * also leaves it on what was pressed last, where nobody needs it.
 */
export const hasKeyFocus = (area: unknown): boolean =>
  area instanceof Element && area.querySelector(':focus-visible') !== null;
