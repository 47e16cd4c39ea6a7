interface PointerMove {
  nativeEvent: { type?: string; target: unknown };
}

/** A mouse dragged over a field marks text, and over a button it may still press it. */
export function isMouseOnControl({ nativeEvent }: PointerMove): boolean {
  const { type, target } = nativeEvent;
  return (
    type === 'mousemove' &&
    target instanceof Element &&
    target.closest('input, [role=button]') !== null
  );
}

/** Browsers know no actions of a screen reader: there, and for the keyboard, the row's number opens the menu. */
export function menuButtonProps(open: (() => void) | undefined): object {
  if (!open) return {};
  return {
    role: 'button',
    tabIndex: 0,
    'aria-haspopup': 'menu',
    onKeyDown(event: KeyboardEvent) {
      if (event.key !== 'Enter' && event.key !== ' ') return;
      event.preventDefault();
      open();
    },
    // A press that no pointer made comes from a screen reader; a plain tap does nothing.
    onClick(event: MouseEvent) {
      if (event.detail === 0) open();
    },
  };
}
