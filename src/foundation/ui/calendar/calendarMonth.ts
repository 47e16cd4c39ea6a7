import { daysSinceMonday, startOfDay } from '@/foundation/language/days';

const DAYS = 7;
/** Only few months need another number of rows, so that paging seldom moves what stands below. */
const USUAL_WEEKS = 5;
const YEARS_IN_ROW = 4;

const firstOf = (month: Date) => new Date(month.getFullYear(), month.getMonth(), 1);

/** The grid row by row, Monday first; days are local midnights, null is an empty cell. */
export function monthCells(month: Date): (Date | null)[] {
  const year = month.getFullYear();
  const index = month.getMonth();
  const before = daysSinceMonday(firstOf(month));
  const days = new Date(year, index + 1, 0).getDate();
  const weeks = Math.max(USUAL_WEEKS, Math.ceil((before + days) / DAYS));
  return Array.from({ length: weeks * DAYS }, (_, cell) => {
    const day = cell - before + 1;
    return day >= 1 && day <= days ? new Date(year, index, day) : null;
  });
}

/** A month after today's counts as today's: nothing later can be shown. */
export const isCurrentMonth = (month: Date, today: Date): boolean =>
  firstOf(month) >= firstOf(today);

export const isFutureDay = (day: Date, today: Date): boolean => startOfDay(day) > startOfDay(today);

export const isFutureMonth = (year: number, monthIndex: number, today: Date): boolean =>
  new Date(year, monthIndex, 1) > firstOf(today);

/** Newest first, in whole rows, and always one year older than the shown one. */
export function pickerYears(shownYear: number, today: Date): number[] {
  const last = today.getFullYear();
  const rows = Math.max(2, Math.ceil((last - shownYear + 2) / YEARS_IN_ROW));
  return Array.from({ length: rows * YEARS_IN_ROW }, (_, index) => last - index);
}

/** The same month of another year, or today's month where that is still to come. */
export function monthIn(year: number, monthIndex: number, today: Date): Date {
  return isFutureMonth(year, monthIndex, today) ? firstOf(today) : new Date(year, monthIndex, 1);
}
