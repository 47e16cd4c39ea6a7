import { monthCells, monthIn, pickerYears } from '@/foundation/ui/calendar/calendarMonth';

test.each([
  ['28 days from a Monday', 2027, 1, 0, 5],
  ['a usual month', 2026, 11, 1, 5],
  ['31 days from a Sunday', 2026, 2, 6, 6],
  ['a clock change', 2026, 9, 3, 5],
])('%s', (_, year, month, before, weeks) => {
  const cells = monthCells(new Date(year, month, 1));
  const days = cells.flatMap(cell => cell ?? []);
  expect(cells).toHaveLength(weeks * 7);
  expect(cells.findIndex(cell => cell !== null)).toBe(before);
  expect(days.map(day => day.getDate())).toEqual(days.map((__, index) => index + 1));
  expect(days).toHaveLength(new Date(year, month + 1, 0).getDate());
  expect(days.every(day => day.getMonth() === month && day.getHours() === 0)).toBe(true);
});

test('no choice of a year leads past today, and older years stay in reach', () => {
  const today = new Date(2026, 2, 15);
  expect(monthIn(2026, 10, today)).toEqual(new Date(2026, 2, 1));
  expect(monthIn(2025, 10, today)).toEqual(new Date(2025, 10, 1));
  expect(pickerYears(2026, today)).toEqual([2026, 2025, 2024, 2023, 2022, 2021, 2020, 2019]);
  expect(pickerYears(2019, today)).toContain(2018);
});
