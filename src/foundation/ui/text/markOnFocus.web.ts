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
    const mark = () => {
      if (document.activeElement === field) field.select();
    };
    mark();
    // Once more a moment later, because some browsers place the caret after the focus.
    let again = setTimeout(mark);
    // Safari places it when the mouse is released; what was marked by dragging stays.
    const released = () => {
      again = setTimeout(() => {
        if (field.selectionStart === field.selectionEnd) mark();
      });
    };
    if (field.matches(':active')) window.addEventListener('mouseup', released, { once: true });
    field.addEventListener('input', () => clearTimeout(again), { once: true });
  },
});
