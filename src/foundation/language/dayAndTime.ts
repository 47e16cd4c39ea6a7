import { addDays, dateShort, dayAndMonth, dayKey, weekdayOf } from '@/foundation/language/days';

export function sameDay(a: Date, b: Date): boolean {
  return dayKey(a) === dayKey(b);
}

/** "Вчера, чт 5 мар" */
export function dayChipLabel(date: Date, now = new Date()): string {
  const label = `${weekdayOf(date).toLowerCase()} ${dateShort(date)}`;
  if (sameDay(date, now)) return `Сегодня, ${label}`;
  return sameDay(date, addDays(now, -1)) ? `Вчера, ${label}` : label;
}

type Instant = string | Date | null | undefined;

/** "пн, 5 января · 18:30–19:40" */
export function whenLine(start: Instant, end: Instant, capital = false): string {
  const moment = start ?? end;
  if (!moment) return '';
  const date = new Date(moment);
  const day = capital ? weekdayOf(date) : weekdayOf(date).toLowerCase();
  const until = start && end ? `–${timeOfDay(end)}` : '';
  return `${day}, ${dayAndMonth(date)} · ${timeOfDay(moment)}${until}`;
}

export function timeOfDay(time: Instant): string {
  if (!time) return '—';
  const date = new Date(time);
  return [date.getHours(), date.getMinutes()].map(part => String(part).padStart(2, '0')).join(':');
}

/** Hours and minutes as typed: 18:30, 18.30, 1830 or 930. */
export function parseTimeOfDay(text: string): [number, number] | null {
  const typed = /^([0-9]{1,2})[:.,]?([0-9]{2})$/.exec(text.trim());
  const hours = Number(typed?.[1]);
  const minutes = Number(typed?.[2]);
  return hours < 24 && minutes < 60 ? [hours, minutes] : null;
}

export function atTime(date: Date, [hours, minutes]: readonly [number, number]): Date {
  return new Date(date.getFullYear(), date.getMonth(), date.getDate(), hours, minutes);
}
