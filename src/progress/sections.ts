import { pageTurn, type PageDrag } from '@/foundation/pageSwipe';

/** In the order of their pages. */
export const PROGRESS_SECTIONS = [
  { id: 'training', label: 'Тренировки' },
  { id: 'body', label: 'Тело' },
] as const;

export type ProgressSection = (typeof PROGRESS_SECTIONS)[number]['id'];

const LAST = PROGRESS_SECTIONS.length - 1;

/** Where the pages stand under the finger. Beyond the ends they give way a little, or not at all. */
export function pagerPosition({ start, travel, width }: PageDrag, still: boolean): number {
  'worklet';
  const wanted = start - travel / width;
  const end = Math.max(0, Math.min(LAST, wanted));
  return still ? end : end + (wanted - end) / 3;
}

/** The page on which a released drag comes to rest. */
export function settledPage(drag: PageDrag): number {
  'worklet';
  const from = Math.max(0, Math.min(LAST, Math.round(drag.start)));
  return Math.max(0, Math.min(LAST, from + pageTurn(drag)));
}
