import {
  dateLong,
  dayKey,
  dayLabel,
  daysBetween,
  fromDayKey,
  longDay,
  periodLabel,
  relativeDay,
  shortDay,
  startOfWeek,
  weekRange,
  workoutDayKey,
} from '@/foundation/language/days';
import { NBSP } from '@/foundation/language/russian';

const seen = (text: string) => text.replaceAll(NBSP, '_');
const now = new Date(2024, 4, 15, 18, 30);

test('every day of three years is one day after the one before, and weeks begin on Mondays', () => {
  for (let n = 0; n < 1100; n += 1) {
    const day = new Date(2023, 0, n, 23, 30);
    const next = new Date(2023, 0, n + 1, 0, 10);
    expect(daysBetween(day, next)).toBe(1);
    expect(fromDayKey(dayKey(day)).getDate()).toBe(day.getDate());
    const monday = startOfWeek(day);
    expect([monday.getDay(), monday.getHours()]).toEqual([1, 0]);
    expect(daysBetween(monday, day)).toBeLessThan(7);
  }
});

test('day keys are read without a time zone', () => {
  expect(dayKey(fromDayKey('2024-01-05T23:59:59Z'))).toBe('2024-01-05');
  expect(dayKey(fromDayKey('2024-01'))).toBe('2024-01-01');
});

test('days are named as people say them', () => {
  const may = (day: number) => new Date(2024, 4, day, 9);
  expect([16, 15, 14, 13, 10, 8].map(day => seen(relativeDay(may(day), now)))).toEqual([
    'сегодня',
    'сегодня',
    'вчера',
    '2_дня назад',
    '5_дней назад',
    '8_мая',
  ]);
  expect(
    [may(15), may(14), may(16), new Date(2023, 11, 29)].map(d => seen(dayLabel(d, now))),
  ).toEqual(['сегодня', 'вчера', 'чт,_16_мая', 'пт,_29_дек_2023']);
  const days = ['2023-12-29', '2024-01-05', '2025-05-14'];
  expect(days.map(key => seen(shortDay(key, true, now)))).toEqual([
    'пт, 29_дек_2023',
    'пт, 5_янв',
    'ср, 14_мая_2025',
  ]);
  // Of a plan for the next weeks everybody knows the year.
  expect(seen(shortDay('2025-01-03', true, new Date(2024, 11, 24)))).toBe('пт, 3_янв');
  expect([shortDay('2020-05-04'), relativeDay(new Date(2023, 4, 8), now)].map(seen)).toEqual([
    'пн, 4_мая',
    '8_мая',
  ]);
  expect(seen(longDay('2023-05-08', true, now))).toBe('пн, 8_мая_2023');
  expect(seen(relativeDay(new Date(2023, 4, 8), now, true))).toBe('8_мая_2023');
  expect(seen(dateLong(new Date(2020, 11, 31)))).toBe('31_декабря_2020');
  expect(seen(weekRange(new Date(2024, 4, 6)))).toBe('6–12_мая');
  expect(seen(weekRange(new Date(2024, 3, 29), true))).toBe('29_апреля_–_5_мая');
});

test.each([
  [1, 'один день'],
  [13, '13_дней'],
  [14, '2_нед.'],
  [69, '10_нед.'],
  [70, '2_мес.'],
  [532, '17_мес.'],
  [533, '1,5_г.'],
  [730, '2_г.'],
])('a period of %d days is %s', (days, text) => {
  expect(seen(periodLabel('2024-01-01', dayKey(new Date(2024, 0, 1 + days))))).toBe(text);
});

test('a workout is filed under the day on which it began', () => {
  const scheduled_on = '2024-05-02';
  const started_at = new Date(2024, 4, 3, 23, 50).toISOString();
  const finished_at = new Date(2024, 4, 4, 0, 40).toISOString();
  expect(workoutDayKey({ scheduled_on, started_at, finished_at })).toBe('2024-05-03');
  expect(workoutDayKey({ scheduled_on, started_at: null, finished_at })).toBe('2024-05-04');
  expect(workoutDayKey({ scheduled_on, updated_at: finished_at })).toBe('2024-05-02');
});
