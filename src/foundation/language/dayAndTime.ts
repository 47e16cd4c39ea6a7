import {
  addDays,
  DAY_MS,
  dateLong,
  dateOf,
  dateShort,
  dayAndMonth,
  dayKey,
  dayLabel,
  weekdayOf,
} from '@/foundation/language/days';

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

/** "пн, 5 января · 18:30–19:40"; `withYear` tells one that isn't this one. */
export function whenLine(
  start: Instant,
  end: Instant,
  capital = false,
  withYear = false,
  now = new Date(),
): string {
  const moment = start ?? end;
  if (!moment) return '';
  const date = new Date(moment);
  const day = capital ? weekdayOf(date) : weekdayOf(date).toLowerCase();
  const text = withYear ? dateLong(date, now) : dayAndMonth(date);
  return `${day}, ${text} · ${timesOf(start, end)}`;
}

/** For less room: "5 янв · 18:30–19:40" */
export function shortWhenLine(start: Instant, end: Instant, now = new Date()): string {
  const moment = start ?? end;
  return moment ? `${dateOf(new Date(moment), now)} · ${timesOf(start, end)}` : '';
}

function timesOf(start: Instant, end: Instant): string {
  if (!start || !end) return timeOfDay(start ?? end);
  // The end of a workout that stayed open for days says nothing without its date.
  const isLong = new Date(end).getTime() - new Date(start).getTime() >= DAY_MS;
  const dash = isLong ? ` – ${dateShort(new Date(end))}, ` : '–';
  return timeOfDay(start) + dash + timeOfDay(end);
}

export function timeOfDay(time: Instant): string {
  if (!time) return '—';
  const date = new Date(time);
  return [date.getHours(), date.getMinutes()].map(part => String(part).padStart(2, '0')).join(':');
}

/** Stands behind a time of day that wasn't today: ", вчера". */
export const dayUnlessToday = (time: Date | string, now = new Date()): string =>
  sameDay(new Date(time), now) ? '' : `, ${dayLabel(time, now)}`;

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
