import { layout } from '@/foundation/theme/palettes';
import { useFoldLayout } from '@/foundation/useFoldLayout';
import { useIsOwnDiary } from '@/session/useDiaries';

/**
 * The right one of a page's two columns, for sheets. Both stand in the middle of what the sections
 * leave; in an athlete's diary that is the whole window.
 */
export function useRightColumn() {
  const { width, contentWidth } = useFoldLayout();
  const room = useIsOwnDiary() ? contentWidth : width;
  return { left: width - room / 2, right: Math.max(0, (room - layout.maxPanesWidth) / 2) };
}
