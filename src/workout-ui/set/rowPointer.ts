/** A phone has no mouse that could mean to mark text or to press a button. */
export function isMouseOnControl(_event: unknown): boolean {
  return false;
}

/** On a phone a held press and the screen reader's actions open the menu. */
export function menuButtonProps(_open: (() => void) | undefined): object {
  return {};
}
