import { PLAIN_FLAGS, type SystemFlags } from './systemFlags';

export type { SystemFlags } from './systemFlags';

/** The very same record until one of the flags changes. */
export function systemFlags(): SystemFlags {
  return PLAIN_FLAGS;
}

export function onSystemFlags(_listener: () => void): () => void {
  return () => {};
}

/** Lets the screen reader say a text that nothing on the screen has the focus for. */
export function announce(_text: string): void {}
