import type { TextInputInstance } from 'react-native';

/** The next key replaces the text, where the field can mark it. */
export function selectAll(field: TextInputInstance | null, text: string): void {
  field?.setSelection?.(0, text.length);
}

/** The next key is added to the text. */
export function typeOn(field: TextInputInstance | null, text: string): void {
  // A field that marks its text with the focus does so first.
  setTimeout(() => field?.setSelection?.(text.length, text.length));
}

/** A phone takes the mark away with the focus. */
export function unselect(): void {}

/** A phone does so itself, with its keyboard. */
export function keepInSight(_field: TextInputInstance | null): () => void {
  return () => undefined;
}

/** For a bar whose buttons must not take the focus from a field; a phone leaves it where it is. */
export const keepsFocus = {};
