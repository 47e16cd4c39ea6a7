import { dayKey, fromDayKey } from '@/foundation/language/days';
import { NBSP } from '@/foundation/language/russian';
import {
  byDay,
  firstWorkoutDate,
  oldestDay,
  planDay,
  undatedPlans,
} from '@/plan/calendar/calendarDays';
import { calendarPeriod } from '@/plan/calendar/calendarPeriod';
import { relativeTo, weekGoalText, weekTitle, workoutMeta } from '@/plan/calendar/calendarTexts';
import {
  withCollapsedAndToday,
  selectDay,
  turnPage,
  initialCalendarView,
} from '@/plan/calendar/calendarView';
import { monthWeeks, planWeek } from '@/plan/calendar/calendarWeeks';
import { dayLabel } from '@/plan/calendar/month/dayLook';
import type { WorkoutListItem } from '@/records/workoutRecords';
import { streakModel } from '@/training-data/weekStreak';

/** A Wednesday. */
const TODAY = '2026-01-14';
const NOW = new Date(2026, 0, 14, 12);

const spaced = (text: string) => text.replaceAll(NBSP, ' ');

function workout(id: string, change: Partial<WorkoutListItem>): WorkoutListItem {
  return {
    id,
    profile_id: 'diary',
    source_template_id: null,
    title: id,
    status: 'planned',
    scheduled_on: null,
    started_at: null,
    finished_at: null,
    assigned_by_user_id: null,
    updated_at: '2026-01-01T00:00:00Z',
    version: 1,
    exercise_count: 0,
    completed_sets: 0,
    volume_kg: 0,
    cardio_duration_s: 0,
    cardio_distance_m: 0,
    ...change,
  };
}
const plan = (id: string, scheduled_on: string | null, change = {}) =>
  workout(id, { scheduled_on, ...change });
const done = (id: string, day: string, change = {}) =>
  workout(id, {
    status: 'done',
    started_at: new Date(`${day}T18:00:00`).toISOString(),
    volume_kg: 1000,
    ...change,
  });
const ids = (workouts: readonly WorkoutListItem[]) => workouts.map(({ id }) => id);

test.each([
  [{}, 'объём 1 т'],
  [{ volume_kg: 0, completed_sets: 12 }, ''],
  [{ volume_kg: 0, cardio_distance_m: 5000 }, 'кардио'],
])('a day with %j is read aloud with "%s"', (change, work) => {
  const day = planDay('2026-01-12', TODAY, byDay([done('w', '2026-01-12', change)]));
  expect(spaced(dayLabel(day, false)).split('сделано')[1]).toBe(work && `, ${work}`);
});

test('every workout stands on its day, and plans are kept apart from what was missed', () => {
  const history = [
    plan('own', '2026-01-15'),
    plan('coach', '2026-01-15T00:00:00', { assigned_by_user_id: 'coach' }),
    plan('today', TODAY),
    plan('missed', '2026-01-13'),
    plan('begun', '2026-01-13', { started_at: '2026-01-13T10:00:00Z' }),
    plan('some day', null),
    workout('running', { status: 'in_progress', started_at: NOW.toISOString() }),
    done('evening', '2026-01-12'),
    done('morning', '2026-01-12', { volume_kg: 500 }),
  ];
  const index = byDay(history);
  const day = (key: string) => {
    const { done: finished, plans, missed } = planDay(key, TODAY, index);
    return [ids(finished), ids(plans), ids(missed)];
  };
  expect(day('2026-01-15')).toEqual([[], ['coach', 'own'], []]);
  expect(day(TODAY)).toEqual([[], ['today'], []]);
  expect(day('2026-01-13')).toEqual([[], [], ['missed']]);
  expect(day('2026-01-12')).toEqual([['evening', 'morning'], [], []]);
  expect(planDay('2026-01-12', TODAY, index)).toMatchObject({
    volume: 1500,
    past: true,
    weekday: 0,
  });
  expect(ids(undatedPlans(history))).toEqual(['some day']);
  expect([oldestDay(history), oldestDay([])]).toEqual(['2026-01-12', null]);
  expect(firstWorkoutDate(history)).toEqual(new Date('2026-01-12T18:00:00'));
});

describe('a week tells how far it is from its goal', () => {
  const week = (monday: string, history: WorkoutListItem[]) => {
    const model = streakModel(history, 3, { now: NOW });
    const found = planWeek(
      fromDayKey(monday),
      TODAY,
      byDay(history),
      model,
      firstWorkoutDate(history),
    );
    const { goal, sub } = weekGoalText(found);
    return [found.state, found.started, weekTitle(found, TODAY), spaced(goal), spaced(sub)];
  };
  const days = (...keys: string[]) => keys.map((key, index) => done(`done ${index}`, key));

  test.each([
    [
      'the present one, with a plan',
      '2026-01-12',
      [...days('2026-01-12'), plan('next', '2026-01-16')],
      ['now', true, 'ЭТА НЕДЕЛЯ', '1 из 3', 'цель недели · ещё 1 запланирована'],
    ],
    [
      'the present one, without',
      '2026-01-12',
      days('2026-01-12'),
      ['now', true, 'ЭТА НЕДЕЛЯ', '1 из 3', 'цель недели · осталось 2'],
    ],
    [
      'more than enough',
      '2026-01-12',
      days('2026-01-12', '2026-01-12', '2026-01-13', '2026-01-14'),
      ['met', true, 'ЭТА НЕДЕЛЯ', '4 из 3', 'цель недели выполнена'],
    ],
    [
      'a past one',
      '2026-01-05',
      days('2026-01-05', '2026-01-11'),
      ['missed', true, 'ПРОШЕДШАЯ НЕДЕЛЯ', '2 из 3', 'цель недели не выполнена'],
    ],
    [
      'before the first workout',
      '2026-01-05',
      days('2026-01-12'),
      ['missed', false, 'ПРОШЕДШАЯ НЕДЕЛЯ', '0 из 3', 'цель недели не выполнена'],
    ],
    [
      'the next one, with a workout dated ahead',
      '2026-01-19',
      [...days('2026-01-20'), plan('a', '2026-01-19'), plan('b', '2026-01-21')],
      ['future', false, 'СЛЕДУЮЩАЯ НЕДЕЛЯ', '2 из 3 запланированы', 'цель: 3 в неделю'],
    ],
    [
      'a far one',
      '2026-01-26',
      [],
      ['future', false, 'НЕДЕЛЯ', 'Ничего не запланировано', 'цель: 3 в неделю'],
    ],
  ])('%s', (_, monday, history, expected) => {
    expect(week(monday, history)).toEqual(expected);
  });
});

test('a month has as many rows as it touches weeks', () => {
  const rows = (year: number, month: number) =>
    monthWeeks([], TODAY, new Date(year, month, 1), streakModel([], 3), null).length;
  expect([rows(2027, 1), rows(2026, 0), rows(2026, 2)]).toEqual([4, 5, 6]);
});

test('a week between two years is called by its larger half, and its grid holds the selected day', () => {
  const period = (selected: string) => {
    const { title, gridMonth, key } = calendarPeriod({
      collapsed: true,
      month: new Date(2025, 11, 1),
      week: new Date(2025, 11, 29),
      selected,
      today: TODAY,
    });
    return [spaced(title), dayKey(gridMonth), key];
  };
  expect(period('2025-12-30')).toEqual(['Январь 2026', '2025-12-01', 'w2025-12-29']);
  expect(period('2026-01-14')).toEqual(['Январь 2026', '2026-01-01', 'w2025-12-29']);
});

test('paging leaves the selected day; folding and midnight come back to it', () => {
  const start = initialCalendarView(TODAY, false);
  const paged = turnPage(turnPage(start, 1), 1);
  expect(paged).toMatchObject({ selected: TODAY, month: '2026-03-01' });
  expect(selectDay(paged, '2026-02-28')).toMatchObject({ month: '2026-02-01', week: '2026-02-23' });

  expect(withCollapsedAndToday(paged, false, TODAY)).toBe(paged);
  const folded = withCollapsedAndToday(paged, true, TODAY);
  expect(folded).toMatchObject({ collapsed: true, month: '2026-01-01', week: '2026-01-12' });
  expect(turnPage(folded, -1)).toMatchObject({ week: '2026-01-05', month: '2026-01-01' });

  expect(withCollapsedAndToday(start, false, '2026-02-01')).toMatchObject({
    selected: '2026-02-01',
    month: '2026-02-01',
    week: '2026-01-26',
  });
  const chosen = selectDay(start, '2026-01-20');
  expect(withCollapsedAndToday(chosen, false, '2026-01-15')).toMatchObject({
    selected: '2026-01-20',
  });
});

test('small lines read as people say them', () => {
  const from = (key: string) => spaced(relativeTo(key, '2026-03-28'));
  expect(['2026-03-28', '2026-03-29', '2026-03-30', '2026-03-07', '2026-03-23'].map(from)).toEqual([
    'сегодня',
    'завтра',
    'через 2 дня',
    '21 день назад',
    '5 дней назад',
  ]);

  const lasting = (seconds: number, completed_sets: number) => {
    const start = Date.parse('2026-01-12T10:00:00Z');
    const finished_at = new Date(start + seconds * 1000).toISOString();
    return spaced(
      workoutMeta(
        done('a', TODAY, {
          started_at: new Date(start).toISOString(),
          finished_at,
          completed_sets,
        }),
      ),
    );
  };
  expect([lasting(45, 0), lasting(5400, 12), lasting(-60, 3)]).toEqual([
    '45 с',
    '90 мин · 12 подходов',
    '3 подхода',
  ]);
  expect(spaced(workoutMeta(plan('a', TODAY, { exercise_count: 5 })))).toBe('5 упражнений');
  expect(workoutMeta(plan('a', TODAY))).toBe('без упражнений');
});
