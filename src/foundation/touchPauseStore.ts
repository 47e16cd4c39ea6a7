import { createStore } from '@/foundation/store/store';
import { type Place, touchPlace } from '@/foundation/touchPlace';

/** The second tap of a quick double tap comes within this time. */
const PAUSE_MS = 250;
/** For slow double taps: where the second tap would remove or open something by mistake. */
export const SLOW_SECOND_TAP_MS = 500;
/** Longer still, because a second tap here would log a set that nobody did. */
export const SET_SECOND_TAP_MS = 700;
/** The same after a tap that has saved or removed something and shows another screen. */
export const AFTER_SAVING_MS = SET_SECOND_TAP_MS;

/** The place that can't be pressed: not always that of the last touch, which may be elsewhere by now. */
export const blockedTouchPlace = createStore<{ place: Place | null }>({ place: null });

let paused: { place: Place | null; ms: number } = { place: null, ms: 0 };

/**
 * For a moment the place under the finger can't be pressed. Call when something else has just come
 * there.
 */
export function ignoreSecondTap(ms = PAUSE_MS): void {
  const place = touchPlace();
  // All that one touch brings gets its longest pause anew: a slow phone shows the next screen late.
  paused = { place, ms: place === paused.place ? Math.max(ms, paused.ms) : ms };
  const pause = { place };
  blockedTouchPlace.set(pause);
  const end = () => blockedTouchPlace.get() === pause && blockedTouchPlace.set({ place: null });
  // In two steps, because a slow phone may be drawing for longer than the first one lasts.
  const half = paused.ms / 2;
  setTimeout(() => setTimeout(end, half), half);
}

/** While it is on, nothing on the page can be touched. */
export const pageCover = createStore({ on: false });

/**
 * Call when a window closes that nobody has asked to close, or another card takes a place: the next tap
 * may still be meant for what was there.
 */
export function coverPage(ms: number): void {
  const cover = { on: true };
  pageCover.set(cover);
  setTimeout(() => pageCover.get() === cover && pageCover.set({ on: false }), ms);
}
