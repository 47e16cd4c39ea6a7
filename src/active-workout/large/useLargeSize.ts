import { useA11y, useLargeText, useTextScale } from '@/foundation/settings/useA11y';

/** The large workout has sizes of its own, which the app's text scaling doesn't touch again. */
export function useLargeSize() {
  const { bigButtons } = useA11y();
  const scale = useTextScale('body');
  const factor = Math.max(scale, useLargeText() ? 1.7 : 1.4) / 2;
  return {
    scaled: (size: number) => Math.round(size * factor),
    box: bigButtons || scale >= 1.7 ? 64 : 56,
  };
}
