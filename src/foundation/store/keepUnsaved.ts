import type { Store } from '@/foundation/store/store';

const PAUSE_MS = 500;

/**
 * Keeps what isn't saved yet on the phone, a moment after each change: the system may close the app
 * at any time. Whoever leaves by himself wants nothing of it back, so the returned end forgets it.
 */
export function keepUnsaved<T>(store: Store<T>, write: () => void, forget: () => void): () => void {
  let timer: ReturnType<typeof setTimeout> | undefined;
  const stop = store.subscribe(() => {
    clearTimeout(timer);
    timer = setTimeout(write, PAUSE_MS);
  });
  return () => {
    clearTimeout(timer);
    stop();
    forget();
  };
}
