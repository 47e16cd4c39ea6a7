/** Heights of a row with the gap above its cells. */
export const GRID_ROW = 52;
export const GRID_ROW_LARGE = 62;

export const CELL = 46;
export const LARGE_TEXT_CELL_HEIGHT = 58;
export const GAP = 5;
export const LARGE_TEXT_GAP = 4;
/** Right of the days stands the week's ring. */
export const RING_COLUMN = 26;
