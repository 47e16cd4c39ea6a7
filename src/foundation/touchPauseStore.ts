import { createStore } from '@/foundation/store/store';
import { touchPlace } from '@/foundation/touchPlace';

/** The second hit of a quick finger comes within this time. */
const PAUSE_MS = 250;
/** A slow one, where it would take away or open what nobody meant. */
export const SLOW_TAP_MS = 500;
/** An impatient one comes later; it must not record a set that nobody did. */
export const BEFORE_A_SET_MS = 700;
/** The same after a tap that has saved or removed something and shows another screen. */
export const AFTER_SAVING_MS = BEFORE_A_SET_MS;

/** A new object for each touch, because each has its own place. */
export const touchPause = createStore({ on: false });

let ending: ReturnType<typeof setTimeout> | undefined;
let paused: { place: object | null; until: number } = { place: null, until: 0 };

/**
 * For a moment the place under the finger can't be pressed. Call when something else has just come
 * there.
 */
export function pauseTouches(ms = PAUSE_MS): void {
  const now = performance.now();
  const place = touchPlace();
  // A shorter pause doesn't end the longer one of the same touch.
  const until = Math.max(now + ms, place === paused.place ? paused.until : 0);
  paused = { place, until };
  clearTimeout(ending);
  touchPause.set({ on: true });
  ending = setTimeout(() => touchPause.set({ on: false }), until - now);
}
