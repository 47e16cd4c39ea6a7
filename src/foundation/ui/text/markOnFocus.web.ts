import type { FocusProps } from '@/foundation/ui/text/markOnFocus';

/**
 * Selects the text at once, because the toolkit does so a moment later: of two quick keys the
 * second would replace the first.
 */
export const markOnFocus = ({ selectTextOnFocus, onFocus }: FocusProps): FocusProps => ({
  onFocus(event) {
    onFocus?.(event);
    const field: unknown = event.target;
    if (!selectTextOnFocus || !(field instanceof HTMLInputElement)) return;
    field.select();
    // Once more a moment later, because some browsers place the caret after the focus.
    const again = setTimeout(() => {
      if (document.activeElement === field) field.select();
    });
    field.addEventListener('input', () => clearTimeout(again), { once: true });
  },
});
