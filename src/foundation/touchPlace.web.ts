let last: { x: number; y: number } | null = null;

// Windows over the page lie outside the view around the screens.
document.addEventListener(
  'pointerdown',
  ({ clientX, clientY }) => {
    last = { x: clientX, y: clientY };
  },
  true,
);

/** Where the window was touched last. */
export const touchPlace = () => last;

export const notesTouches = {};
