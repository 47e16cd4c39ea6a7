import { dateAndYear, dateShort } from '@/foundation/language/days';
import { NBSP } from '@/foundation/language/russian';
import type { StreakModel, StreakRun } from '@/training-data/weekStreak';

/** A line under the weeks of a run; both ends are places in the row. */
export interface StreakLine {
  start: number;
  end: number;
  current: boolean;
  label: string;
}

/** `offset` is the number of weeks before the row. */
export function streakLines(
  { weeks, best, current }: Pick<StreakModel, 'weeks' | 'best' | 'current'>,
  offset: number,
): StreakLine[] {
  const place = ({ start, end }: StreakRun) => ({
    start: Math.max(0, start - offset),
    end: end - offset,
  });
  const lines: StreakLine[] = [];
  const first = best && weeks[best.start]?.start;
  if (first && best !== current && best.end >= offset) {
    // Of a run that began longer ago, day and month alone would name a later day.
    const since = weeks.length - best.start > 52 ? dateAndYear(first) : dateShort(first);
    const label = `Лучшая серия · ${best.len}${NBSP}нед. с${NBSP}${since}`;
    lines.push({ ...place(best), current: false, label });
  }
  if (current && current.len > 0 && current.end >= offset) {
    const label = `Текущая серия · ${current.len}${NBSP}нед.${best === current ? ' · лучшая' : ''}`;
    lines.push({ ...place(current), current: true, label });
  }
  return lines;
}
