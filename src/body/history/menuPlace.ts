/** Of the held row, in the window. */
export interface RowFrame {
  x: number;
  y: number;
  width: number;
  height: number;
}

const MENU_HEIGHT = 110;
const GAP = 4;
const EDGE = 16;

/** Under the row, or above it where the window ends. */
export function menuPlace({ x, y, height }: RowFrame, windowHeight: number) {
  const below = y + height + GAP;
  const fits = below + MENU_HEIGHT <= windowHeight - EDGE;
  return {
    top: fits ? below : Math.max(EDGE, y - MENU_HEIGHT - GAP),
    left: Math.max(8, x - 6),
  };
}
