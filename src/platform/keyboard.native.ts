import { codegenNativeCommands, type HostInstance, Keyboard, TextInput } from 'react-native';

export function onKeyboardHide(listener: () => void): () => void {
  const subscription = Keyboard.addListener('keyboardDidHide', listener);
  return () => subscription.remove();
}

export function hideKeyboard(): void {
  Keyboard.dismiss();
}

export const isTyping = () => TextInput.State.currentlyFocusedInput() !== null;

/** When a new window has the focus: soon, and on a slow phone only after it has drawn a long sheet. */
const FOCUS_MS = [100, 500];
const ask = codegenNativeCommands<{ focus: (field: HostInstance) => void }>({
  supportedCommands: ['focus'],
});

/**
 * Android ignores a field that asks before its window has the focus, and the field itself doesn't ask
 * twice. Asking once more changes nothing when the keyboard is there already.
 */
export function showKeyboard(): void {
  const askAgain = () => {
    const field = TextInput.State.currentlyFocusedInput();
    if (field) ask.focus(field);
  };
  for (const ms of FOCUS_MS) setTimeout(askAgain, ms);
}

export const heightLostToKeyboard = () => 0;
export const hasScreenKeyboard = () => true;

/** Does nothing: a phone has no such key. */
export function onUndoKey(_button: unknown, _undo: () => void): () => void {
  return () => {};
}
