import { disk } from '@/platform/disk';

let isLost = false;
const listeners = new Set<() => void>();

/** Whether the last change that was sent has found no server. It stays so until there is an answer to anything. */
export const isConnectionLost = (): boolean => isLost;

export function onConnectionChange(listener: () => void): () => void {
  listeners.add(listener);
  return () => void listeners.delete(listener);
}

/** Every request tells it, whichever store has sent it. */
export function noteConnection(lost: boolean): void {
  if (lost === isLost) return;
  isLost = lost;
  for (const tell of Array.from(listeners)) tell();
}

// Another window has stored something, perhaps an answer: the next request of this one tells.
disk.onChangedElsewhere(() => noteConnection(false));
