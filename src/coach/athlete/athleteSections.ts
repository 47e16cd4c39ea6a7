import { shiftDay } from '@/coach/athlete/athleteDays';
import type { CoachResultRow } from '@/coach/athlete/resultRows';

/** In the order of the tabs, which is that of the swipe too. */
export const SECTIONS = [
  { id: 'results', label: 'Результаты' },
  { id: 'plan', label: 'План' },
  { id: 'body', label: 'Тело' },
] as const;

export type SectionId = (typeof SECTIONS)[number]['id'];

const MIN_SWIPE = 44;

/** What to open when nothing better is known. */
export function initialSection(rows: readonly CoachResultRow[], today: string): SectionId {
  const yesterday = shiftDay(today, -1);
  return rows.some(row => row.kind === 'done' && row.day >= yesterday) ? 'results' : 'plan';
}

/** Where a finished swipe leads; it ends at the first and the last section. */
export function swipeSection(current: SectionId, dx: number, dy: number): SectionId {
  if (Math.abs(dx) < MIN_SWIPE || Math.abs(dx) <= Math.abs(dy)) return current;
  const place = SECTIONS.findIndex(({ id }) => id === current);
  return SECTIONS[place + (dx < 0 ? 1 : -1)]?.id ?? current;
}
