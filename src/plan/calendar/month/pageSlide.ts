const OUT_MS = 180;
const SHORTEST_MS = 60;
/** A period that was opened without a swipe slides in from this share of the width. */
const STEP_SHARE = 0.4;

/** How long a page that stands `shift` from its place takes to leave. */
export function outMs(shift: number, width: number): number {
  'worklet';
  return Math.max(SHORTEST_MS, OUT_MS * Math.max(0, 1 - Math.abs(shift) / width));
}

/** Where a new period comes in; 0 when it stands there at once, as after folding the month to a week. */
export function slideFrom(before: string, after: string, width: number, swiped: boolean): number {
  if (before[0] !== after[0]) return 0;
  return (after > before ? 1 : -1) * width * (swiped ? 1 : STEP_SHARE);
}
