import { AppState } from 'react-native';

function when(active: boolean, listener: () => void): () => void {
  const subscription = AppState.addEventListener('change', state => {
    if ((state === 'active') === active) listener();
  });
  return () => subscription.remove();
}

export const onForeground = (listener: () => void) => when(true, listener);
export const onBackground = (listener: () => void) => when(false, listener);
