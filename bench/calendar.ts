import { dayKey } from '@/foundation/language/days';
import { firstWorkoutDate, oldestDay } from '@/plan/calendar/calendarDays';
import { monthOf } from '@/plan/calendar/calendarPeriod';
import { monthWeeks } from '@/plan/calendar/calendarWeeks';
import { streakModel } from '@/training-data/weekStreak';

import type { Line } from './line';
import { sampleHistoryRow, NOW } from './shared/sampleHistoryRow';
import { benchOpeningAndSwipe } from './shared/section';
import { fastestTimes } from './shared/timing';

export const whoBenefits = 'veterans';

const WORKOUTS = 5_000;

/**
 * What the calendar takes to work everything out after a change of the diary, compared with reading
 * the diary from its text.
 */
function model(): Line {
  const rows = Array.from({ length: WORKOUTS }, (_, index) => sampleHistoryRow(index));
  const text = JSON.stringify(rows);
  const [reading = 0, cost = 0] = fastestTimes(
    [
      () => JSON.parse(text) as unknown,
      () => {
        const streak = streakModel(rows, 3, { now: NOW });
        const weeks = monthWeeks(rows, dayKey(NOW), monthOf(NOW), streak, firstWorkoutDate(rows));
        return [weeks, oldestDay(rows)];
      },
    ],
    1500,
  );
  return {
    name: `Calendar of ${WORKOUTS} workouts`,
    value: cost / reading,
    unit: '× reading them',
    limit: 1,
  };
}

export default async function calendar(): Promise<Line[]> {
  return [
    model(),
    ...(await benchOpeningAndSwipe({
      tab: 'Календарь',
      text: 'цель недели',
      swipeAt: 250,
      second: page => page.getByRole('button', { name: 'Сегодня', exact: true }),
      names: {
        opening: 'Opening the calendar of 5000 workouts',
        swipe: 'Dropped frames of a swipe to the next month',
      },
    })),
  ];
}
