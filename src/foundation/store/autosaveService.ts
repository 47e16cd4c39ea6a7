import type { Store } from '@/foundation/store/store';
import { onBackground } from '@/platform/appState';

const WAIT_MS = 500;

/** An editor says it, because what has come back is saved with the next correction. */
export const DRAFT_RESTORED = 'Вернулись несохранённые правки';

/**
 * Keeps what isn't saved yet on the phone, half a second after a change at the latest, because the
 * system may close the app at any time. The returned function ends this and forgets the copy: whoever
 * leaves by himself doesn't want it back.
 */
export function startAutosave<T>(
  store: Store<T>,
  write: () => void,
  forget: () => void,
): () => void {
  let timer: ReturnType<typeof setTimeout> | undefined;
  function writeNow() {
    if (timer === undefined) return;
    clearTimeout(timer);
    timer = undefined;
    write();
  }
  const stop = store.subscribe(() => {
    timer ??= setTimeout(writeNow, WAIT_MS);
  });
  // The timers of an app in the background stand still. Right after the fields, which hand over now what is typed.
  const stopListening = onBackground(() => queueMicrotask(writeNow));
  return () => {
    clearTimeout(timer);
    stop();
    stopListening();
    forget();
  };
}
