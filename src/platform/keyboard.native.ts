import { Keyboard } from 'react-native';

export function onKeyboardShow(listener: () => void): () => void {
  const subscription = Keyboard.addListener('keyboardDidShow', listener);
  return () => subscription.remove();
}

export function onKeyboardHide(listener: () => void): () => void {
  const subscription = Keyboard.addListener('keyboardDidHide', listener);
  return () => subscription.remove();
}

export function hideKeyboard(): void {
  Keyboard.dismiss();
}

export const keyboardTakes = () => 0;
export const hasScreenKeyboard = () => true;
