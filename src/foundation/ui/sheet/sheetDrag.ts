const CLOSING_TRAVEL = 90;
const CLOSING_SPEED = 900;

/** Whether a sheet that was let go after this travel, at this downward speed, closes. */
export function closesSheet(travel: number, speed: number): boolean {
  'worklet';
  return travel > CLOSING_TRAVEL || speed > CLOSING_SPEED;
}
