/** Where a row stands in the window. */
export interface RowFrame {
  x: number;
  y: number;
  width: number;
  height: number;
}

/** With two items. */
const MENU_HEIGHT = 110;
const GAP = 4;
const EDGE = 16;

/** Under the row, or above it where the window ends; in any case inside the window. */
export function menuPlace(
  { x, y, height }: RowFrame,
  windowHeight: number,
  menuHeight = MENU_HEIGHT,
) {
  const below = y + height + GAP;
  const lowest = windowHeight - EDGE - menuHeight;
  return {
    top: below <= lowest ? below : Math.max(EDGE, Math.min(y - menuHeight - GAP, lowest)),
    left: Math.max(8, x - 6),
  };
}
