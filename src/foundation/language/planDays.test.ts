import {
  addDays,
  dayKey,
  isDayKey,
  longDay,
  mondayOfWeekIndex,
  weeksSinceEpoch,
  weekStart,
} from '@/foundation/language/days';
import {
  finishedWorkouts,
  isMissedPlan,
  relativeDay,
  weekRange,
  workoutDay,
} from '@/foundation/language/planDays';
import { NBSP } from '@/foundation/language/russian';
import type { WorkoutStatus } from '@/records/workoutRecords';

const TODAY = '2026-01-05';

const workout = (status: WorkoutStatus, scheduled_on: string | null, started_at?: string) => ({
  status,
  scheduled_on,
  started_at,
});

test('days are named as people plan them', () => {
  expect(['2026-01-05', '2026-01-06', '2026-01-07'].map(key => relativeDay(key, TODAY))).toEqual([
    'Сегодня',
    'Завтра',
    `Ср, 7${NBSP}янв`,
  ]);
  expect(longDay('2020-05-04')).toBe(`пн, 4${NBSP}мая`);
  expect(weekRange(new Date(2024, 0, 29))).toBe(`29${NBSP}января${NBSP}– 4${NBSP}февраля`);
  expect(weekRange(new Date(2026, 0, 5))).toBe(`5–11${NBSP}января`);
  expect(['2026-01-05', '2026-1-5', '2026-01-05T10', null].map(isDayKey)).toEqual([
    true,
    false,
    false,
    false,
  ]);
});

test('weeks are counted like the calendar, across every change of the clocks', () => {
  for (let day = new Date(2024, 11, 1, 23, 30); day.getFullYear() < 2027;) {
    expect(dayKey(mondayOfWeekIndex(weeksSinceEpoch(day)))).toBe(dayKey(weekStart(day)));
    day = new Date(day.getFullYear(), day.getMonth(), day.getDate() + 1, 23 - day.getHours(), 30);
  }
  expect(dayKey(addDays(new Date(2024, 2, 30, 12), 2))).toBe('2024-04-01');
});

test('a plan is missed when its day is over and nothing was started', () => {
  expect(isMissedPlan(workout('planned', '2026-01-04T00:00:00'), TODAY)).toBe(true);
  expect(isMissedPlan(workout('planned', TODAY), TODAY)).toBe(false);
  expect(isMissedPlan(workout('planned', null), TODAY)).toBe(false);
  expect(isMissedPlan(workout('planned', '2026-01-04', '2026-01-04T10:00:00Z'), TODAY)).toBe(false);
  expect(isMissedPlan(workout('done', '2026-01-04'), TODAY)).toBe(false);
});

test('a workout belongs to the day of its plan or of its start', () => {
  const evening = new Date(2026, 0, 3, 23, 30).toISOString();
  expect(workoutDay(workout('planned', '2026-01-09', evening))).toBe('2026-01-09');
  expect(workoutDay(workout('done', '2026-01-09', evening))).toBe('2026-01-03');
  expect(workoutDay(workout('in_progress', '2026-01-09', evening))).toBeNull();
});

test('finished workouts come newest first, unreadable moments last', () => {
  const list = [
    { ...workout('done', null, 'broken'), id: 1 },
    { ...workout('done', null, '2026-01-01T10:00:00Z'), id: 2 },
    { ...workout('planned', '2026-02-01'), id: 3 },
    { ...workout('done', null, '2026-01-03T10:00:00Z'), id: 4 },
  ];
  expect(finishedWorkouts(list).map(item => item.id)).toEqual([4, 2, 1]);
});
