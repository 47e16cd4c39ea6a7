import { plainSpaces } from '@/foundation/language/russian';
import { themePalettes } from '@/foundation/theme/palettes';
import { streakLines } from '@/progress/streak/streakLines';
import { previewWeeks } from '@/progress/streak/streakLooks';
import { countText, daysSpoken, heroTexts, noteOf, statusOf } from '@/progress/streak/weekTexts';
import { streakCard } from '@/progress/training/wide/streakCard';
import { streakModel } from '@/training-data/weekStreak';

/** A Wednesday. */
const NOW = new Date(2026, 0, 14, 14);

/** How many workouts were done in each week, the current one last. */
function model(...counts: number[]) {
  const workouts = counts.flatMap((count, index) =>
    Array.from({ length: count }, (_, day) => ({
      status: 'done',
      started_at: new Date(2026, 0, 12 + day - 7 * (counts.length - 1 - index), 10).toISOString(),
    })),
  );
  return streakModel(workouts, 2, { now: NOW, minWeeks: 12 });
}

const hero = (...counts: number[]) => {
  const { title, line } = heroTexts(model(...counts));
  return plainSpaces(`${title}. ${line}`);
};
const lines = (...counts: number[]) => {
  const of = model(...counts);
  return streakLines(of, of.weeks.length - 12).map(
    ({ start, end, label }) => `${start}–${end} ${plainSpaces(label)}`,
  );
};

test('the streak in words, and the lines under its weeks', () => {
  expect([hero(0), lines(0)]).toEqual(['Серии сейчас нет. Засчитанных недель пока нет', []]);
  expect([hero(2), lines(2)]).toEqual([
    '1 неделя подряд. Это лучшая серия',
    ['11–11 Текущая серия · 1 нед. · лучшая'],
  ]);
  // Of equal runs the earlier one stays the best.
  expect([hero(2, 0, 2, 1), lines(2, 0, 2, 1)]).toEqual([
    '1 неделя подряд. Лучшая серия: 1 неделя',
    ['8–8 Лучшая серия · 1 нед. с 22 дек', '10–11 Текущая серия · 1 нед.'],
  ]);
});

test('a best run that began before the shown weeks keeps its real beginning', () => {
  const counts = [2, 2, 2, 0, ...Array.from({ length: 10 }, () => 0)];
  expect(lines(...counts)).toEqual(['0–0 Лучшая серия · 3 нед. с 13 окт']);
  expect(lines(...counts, 0)).toEqual([]);
  const long = Array.from({ length: 60 }, () => 2);
  expect(lines(...long, 0, 0)).toEqual(['0–9 Лучшая серия · 60 нед. с 11 ноя 2024']);
});

test('each week has its count, its state and what it was for a run', () => {
  const of = model(2, 2, 0, 3, 1);
  const told = of.weeks.slice(-5).map(week => {
    const status = statusOf(week, themePalettes.dark).text;
    return plainSpaces([countText(week), status, noteOf(week, of)].join(' | '));
  });
  expect(told).toEqual([
    '2 из 2 | засчитана | ',
    '2 из 2 | засчитана | Последняя неделя лучшей серии.',
    '0 из 2 | не засчитана | Серия из 2 недель на этом закончилась.',
    '3 тренировки при цели 2 | засчитана | С неё началась текущая серия.',
    '1 из 2 | ещё 1 до цели | ',
  ]);
  expect(of.weeks.slice(-2).map(daysSpoken)).toEqual([
    'Тренировки: Пн 5, Вт 6, Ср 7',
    'Тренировки: Пн 12',
  ]);
});

test('the wide card says what is still to do, then how long the best run was', () => {
  const card = streakCard(model(2, 1));
  expect(plainSpaces(`${card.state}, ${card.note}`)).toBe(
    'Эта неделя: 1 из 2, ещё 1 тренировка до цели',
  );
  expect(card.columns.map(({ label }) => plainSpaces(label))).toEqual(
    ['24 ноя', '1 дек', '8', '15', '22', '29', '5 янв', '12'], // The year ends within a week.
  );
  expect(plainSpaces(streakCard(model(2, 2, 2)).note)).toBe('лучшая серия 3 недели');
});

test('the looks are shown with the own weeks, or with made-up ones', () => {
  expect(previewWeeks(model(2, 0), NOW).map(week => week.done)).toEqual([0, 0, 0, 2, 0]);
  const samples = previewWeeks(model(0), NOW);
  expect(samples.map(week => week.done)).toEqual([2, 3, 0, 2, 1]);
  expect(samples.at(-1)).toMatchObject({ current: true, inProgress: true });
});
