const START = 12;
const STEEPNESS = 1.5;
const FAR = 0.4;
/** Points per millisecond. */
const FAST = 0.8;

/** A row follows a finger that moves clearly to the left. */
export function startsSwipe(dx: number, dy: number): boolean {
  return dx < -START && -dx > STEEPNESS * Math.abs(dy);
}

export function removesRow(dx: number, speed: number, width: number): boolean {
  return -dx > FAR * width || speed < -FAST;
}
