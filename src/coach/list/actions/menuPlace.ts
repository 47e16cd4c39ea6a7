/** Where a row stands in the window. */
export interface Anchor {
  x: number;
  y: number;
  width: number;
  height: number;
}

const EDGE = 8;
const GAP = 4;
export const MENU_WIDTH = 230;
/** Above the first item and below the last one. */
const MENU_PADDING = 6;

/** The menu hangs under its row, or stands above it where there is no room below. */
export function menuPlace(
  anchor: Anchor,
  window: { width: number; height: number },
  items: number,
  itemHeight: number,
): { top: number; right: number } {
  const height = 2 * MENU_PADDING + itemHeight * items;
  const below = anchor.y + anchor.height + GAP;
  const fits = below + height <= window.height - EDGE;
  return {
    top: fits ? below : Math.max(EDGE, anchor.y - height - GAP),
    right: Math.max(EDGE, window.width - (anchor.x + anchor.width) + EDGE),
  };
}
