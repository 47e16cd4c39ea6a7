import type { TextInputInstance } from 'react-native';

/** The next key replaces the text. */
export function selectAll(field: TextInputInstance | null): void {
  if (field instanceof HTMLInputElement) field.select();
}

/** Some browsers keep the text of a field marked after the field was left. */
export function unselect(): void {
  getSelection()?.removeAllRanges();
}

/** For a bar whose buttons must not take the focus from a field. */
export const keepsFocus = { onMouseDown: (event: Event) => event.preventDefault() };
