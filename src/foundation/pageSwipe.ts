/** Share of the page's width beyond which a released drag turns the page. */
const TURN_SHARE = 0.25;
/** Points per second: a flick this fast turns the page after any distance. */
const TURN_VELOCITY = 600;

/** A sideways drag over pages; to the left is negative, lengths in points. */
export interface PageDrag {
  /** Where the pages stood when the drag began. */
  start: number;
  travel: number;
  velocity: number;
  width: number;
  /** Something else took the touch away. */
  canceled: boolean;
}

/**
 * Where a released drag leads: to the next page (1), the previous one (-1) or back (0). `shift` is
 * how far the page stands from its place; it differs from the travel when the drag caught a slide.
 */
export function pageTurn(drag: PageDrag, shift = drag.travel): -1 | 0 | 1 {
  'worklet';
  if (drag.canceled || drag.width <= 0 || drag.travel === 0) return 0;
  // The page turns only the way the finger went: a swipe that catches an arriving page leads on.
  const way = drag.travel < 0 ? 1 : -1;
  const moved = Math.max(-way * drag.travel, -way * shift);
  const turns = moved > drag.width * TURN_SHARE || -way * drag.velocity > TURN_VELOCITY;
  return turns ? way : 0;
}
