import { createStore } from '@/foundation/store/store';

/** The second hit of a quick finger comes within this time. */
const PAUSE_MS = 250;

export const touchPause = createStore({ on: false });

let ending: ReturnType<typeof setTimeout> | undefined;

/**
 * For a moment the place under the finger can't be pressed. Call when something else has just come
 * there.
 */
export function pauseTouches(): void {
  clearTimeout(ending);
  if (!touchPause.get().on) touchPause.set({ on: true });
  ending = setTimeout(() => touchPause.set({ on: false }), PAUSE_MS);
}
