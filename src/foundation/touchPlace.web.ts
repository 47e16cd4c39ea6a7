let last: { x: number; y: number } | null = null;
let time = 0;

// Windows over the page lie outside the view around the screens.
document.addEventListener(
  'pointerdown',
  ({ clientX, clientY }) => {
    last = { x: clientX, y: clientY };
    time = Date.now();
  },
  true,
);

/** Where the window was touched last. */
export const touchPlace = () => last;

/** When that was, in epoch milliseconds. */
export const touchTime = () => time;

export const notesTouches = {};
