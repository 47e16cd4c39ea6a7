import {
  dayChipLabel,
  dayUnlessToday,
  parseTimeOfDay,
  shortWhenLine,
  timeOfDay,
  whenLine,
} from '@/foundation/language/dayAndTime';

const at = (hours: number, minutes: number) => new Date(2024, 0, 5, hours, minutes).toISOString();

test('days and times as texts', () => {
  const now = new Date(2024, 2, 6, 12);
  const label = (day: number) => dayChipLabel(new Date(2024, 2, day), now).replace('\u00A0', ' ');
  expect([label(6), label(5), label(1)]).toEqual([
    'Сегодня, ср 6 мар',
    'Вчера, вт 5 мар',
    'пт 1 мар',
  ]);
  const line = (...args: Parameters<typeof whenLine>) =>
    whenLine(...args).replaceAll('\u00A0', ' ');
  const later = new Date(2025, 0, 1);
  expect(line(at(18, 30), at(19, 40))).toBe('пт, 5 января · 18:30–19:40');
  expect(line(at(18, 30), at(18 + 25, 0))).toBe('пт, 5 января · 18:30 – 6 янв, 19:00');
  expect(line(null, at(7, 5), true)).toBe('Пт, 5 января · 07:05');
  expect(line(at(7, 5), null, true, true, later)).toBe('Пт, 5 января 2024 · 07:05');
  expect(shortWhenLine(at(18, 30), at(19, 40), now)).toBe('5\u00A0янв · 18:30–19:40');
  expect(shortWhenLine(at(7, 5), null, later)).toBe('5\u00A0янв\u00A02024 · 07:05');
  const seen = (day: number) =>
    dayUnlessToday(new Date(2024, 2, day, 23), now).replace('\u00A0', ' ');
  expect([seen(6), seen(5), seen(1)]).toEqual(['', ', вчера', ', пт, 1\u00A0мар']);
  expect([whenLine(null, null), timeOfDay(null)]).toEqual(['', '—']);
});

test.each([
  ['1830', [18, 30]],
  ['18.30', [18, 30]],
  [' 07:05 ', [7, 5]],
  ['930', [9, 30]],
  ['24:00', null],
  ['7:5', null],
  ['18:60', null],
  ['', null],
])('the typed time "%s" is %j', (text, time) => {
  expect(parseTimeOfDay(text)).toEqual(time);
});
