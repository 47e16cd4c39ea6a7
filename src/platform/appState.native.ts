import { AppState } from 'react-native';

/**
 * After a journey the phone's engine goes on counting days in the old time zone until it is asked about a
 * moment that it hasn't met. These lie far ahead and come nearer, so each is new. Listens before all others.
 */
AppState.addEventListener('change', () => void new Date(3.9e12 - Date.now()).getTimezoneOffset());

function when(active: boolean, listener: () => void): () => void {
  const subscription = AppState.addEventListener('change', state => {
    if ((state === 'active') === active) listener();
  });
  return () => subscription.remove();
}

export const onForeground = (listener: () => void) => when(true, listener);
export const onBackground = (listener: () => void) => when(false, listener);
