import { BackHandler } from 'react-native';

/** The newest handler is asked first; true means that the press is dealt with. */
export function onBackButton(handler: () => boolean): () => void {
  const subscription = BackHandler.addEventListener('hardwareBackPress', handler);
  return () => subscription.remove();
}
