import { useFoldLayout } from '@/foundation/useFoldLayout';

/** Below this width two cards beside one another are narrower than any phone. */
const NARROW = 730;

/** Whether the wide grid's cards have to save room, as on small tablets. */
export function useIsGridNarrow(): boolean {
  const { isWide, contentWidth } = useFoldLayout();
  return isWide && contentWidth < NARROW;
}
