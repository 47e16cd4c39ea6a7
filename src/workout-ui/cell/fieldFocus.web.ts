import type { TextInputInstance } from 'react-native';

/** The next key replaces the text. */
export function selectAll(field: TextInputInstance | null): void {
  if (field instanceof HTMLInputElement) field.select();
}

/** For a bar whose buttons must not take the focus from a field. */
export const keepsFocus = { onMouseDown: (event: Event) => event.preventDefault() };
