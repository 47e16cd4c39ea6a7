import {
  goalAtWeek,
  readWeekGoal,
  streakModel,
  weekComparison,
  weekGoalFromPreferences,
  weekStreak,
} from '@/training-data/weekStreak';

/** A Wednesday. */
const NOW = new Date(2026, 0, 14, 14);

/** A finished hour that began `days` calendar days before now. */
function workout(days: number, hour = 10) {
  const start = new Date(2026, 0, 14 - days, hour);
  return {
    status: 'done',
    started_at: start.toISOString(),
    finished_at: new Date(start.getTime() + 3_600_000).toISOString(),
    volume_kg: 1000,
  };
}

/** One workout in each of these weeks, counted back from the current one. */
const inWeeks = (...weeks: number[]) => weeks.map(week => workout(week * 7));
const mondayBack = (weeks: number) => new Date(2026, 0, 12 - 7 * weeks).getTime();

test('an empty diary shows twelve open weeks', () => {
  const model = streakModel([], 2.5, { now: NOW });
  expect(model).toMatchObject({ goal: 3, current: null, best: null, series: 0, today: 2 });
  expect(model.weeks).toHaveLength(12);
  expect(model.weeks.at(-1)).toMatchObject({ current: true, inProgress: true, done: 0 });
  expect(streakModel([], 0, { now: NOW }).goal).toBe(1);
});

test('the list reaches back to the first workout and leaves out what lies ahead', () => {
  const model = streakModel([workout(140), workout(0), workout(0), workout(-1), workout(-2)], 1, {
    now: NOW,
  });
  expect(model.weeks).toHaveLength(21);
  expect(model.weeks.at(-1)).toMatchObject({ done: 3, days: [2, 3] });
});

test.each([
  ['the week in progress keeps the run', inWeeks(1, 2), [], 2, 2],
  ['and adds to it once its goal is met', inWeeks(0, 1, 2), [], 3, 3],
  ['a missed week ends it', inWeeks(0, 2, 3), [], 1, 2],
  ['a frozen week neither ends nor adds', inWeeks(1, 3, 4), [2], 3, 3],
  ['however much was done in it', inWeeks(1, 2, 3), [2], 2, 2],
  ['the current week is never frozen', inWeeks(0, 1), [0], 2, 2],
])('%s', (_, workouts, frozen, series, best) => {
  const model = streakModel(workouts, 1, { now: NOW, frozen: frozen.map(mondayBack) });
  expect([model.series, model.best?.len]).toEqual([series, best]);
});

test('the week that ended a run says how long it was, and the first of equal runs is the best', () => {
  const { weeks, best } = streakModel(inWeeks(1, 3), 1, { now: NOW, minWeeks: 5 });
  expect(weeks.map(week => week.broke)).toEqual([undefined, undefined, 1, undefined, undefined]);
  expect(best).toEqual({ start: 1, end: 1, len: 1 });
});

test('each week is judged by the goal of its own time', () => {
  const changes = [
    { week_start: '2024-01-01', days_per_week: 2 },
    { week_start: '2024-02-05', days_per_week: 4 },
  ];
  const goals = ['2023-12-25', '2024-01-29', '2024-02-05'].map(key =>
    goalAtWeek(key, { goal: 3, changes }),
  );
  expect(goals).toEqual([3, 2, 4]);
  expect(weekStreak([], 3, changes)).toEqual({ streak: 0, thisWeek: 0, goal: 4 });
});

test('this week so far is compared with the same part of last week', () => {
  const noEnd = { ...workout(1), finished_at: null };
  const monday = workout(2, 0);
  const { current, previous, hasAny } = weekComparison(
    [workout(0), noEnd, monday, workout(7, 14), workout(7, 15), workout(9, 0)],
    NOW,
  );
  expect(current).toEqual({ count: 3, seconds: 7200, volume: 3000 });
  expect(previous).toEqual({ count: 2, seconds: 7200, volume: 2000 });
  expect(hasAny).toBe(true);
});

const change = { week_start: '2024-01-01', days_per_week: 4 };

test.each([
  ['4', { goal: 4, changes: [] }],
  [JSON.stringify({ goal: 3, changes: [change] }), { goal: 3, changes: [change] }],
  [
    JSON.stringify({ goal: 3, changes: [change, { ...change, days_per_week: 9 }] }),
    { goal: 3, changes: [] },
  ],
  [JSON.stringify({ goal: 3, changes: [null] }), { goal: 3, changes: [] }],
  ['{"goal":0}', null],
  ['4.5', null],
  ['8', null],
  ['null', null],
  ['{', null],
  [null, null],
])('the stored goal %s is read as %j', (text, goal) => {
  expect(readWeekGoal(text)).toEqual(goal);
});

test('preferences without a number of days have a goal only through its history', () => {
  expect(weekGoalFromPreferences({ days_per_week: null })).toBeNull();
  expect(weekGoalFromPreferences({ days_per_week: null, week_goal_history: [change] })).toEqual({
    goal: 3,
    changes: [change],
  });
});
