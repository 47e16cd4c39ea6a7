/** Browsers refuse, loudly, to vibrate before the first touch of the page. */
function play(...pattern: number[]) {
  if (navigator.userActivation?.hasBeenActive) navigator.vibrate?.(pattern);
}

export const lightTap = () => play(8);
export const mediumTap = () => play(16);
export const selectionTap = () => play(5);
export const successTap = () => play(14, 70, 20);
