import {
  flagsFor,
  lastLine,
  nextLine,
  sortAthletes,
  weekOf,
  withPendingPlans,
} from '@/coach/list/athleteRow';
import {
  type AthletesFilter,
  emptyListText,
  orderAthletes,
  shownAthletes,
} from '@/coach/list/athletesFilter';
import type { Profile } from '@/records/accountRecords';
import type { CoachAthleteRow } from '@/records/operationTypes';
import type { OutboxEntry } from '@/records/workoutTypes';

/** A Wednesday. */
const TODAY = '2026-03-04';

const athlete = (more: Partial<CoachAthleteRow> = {}): CoachAthleteRow => ({
  profile_id: 'a',
  display_name: 'Анна',
  gender: null,
  photo_version: null,
  unviewed_workout_ids: [],
  record: null,
  idle_days: null,
  planned_soon: true,
  week_planned_days: [],
  week_goal: null,
  week_done: null,
  last: null,
  next: null,
  note: null,
  ...more,
});
const did = (day: string, sets_done = 3, sets_total = 4) => ({
  day,
  title: ' ',
  computed_title: 'Грудь',
  sets_done,
  sets_total,
});
const next = (day: string, more = {}) => ({
  id: 'next',
  day,
  title: 'Ноги',
  computed_title: null,
  status: 'planned' as const,
  assigned: false,
  assigned_by_me: false,
  ...more,
});
const waiting = (id: string, scheduled_on: string, more = {}) =>
  ({ id, profile_id: 'a', status: 'planned', title: 'План', scheduled_on, ...more }) as OutboxEntry;

test.each([
  [{}, 'Тренировок пока нет'],
  [{ last: did(TODAY) }, 'Сегодня · Грудь · 3 из 4 подходов'],
  [{ last: did(TODAY, 0, 1) }, 'Сегодня · Грудь · 0 из 1 подхода'],
  [{ last: did(TODAY, 0, 0) }, 'Сегодня · Грудь'],
  [{ last: did(TODAY), record: { day: TODAY } }, 'Сегодня · Грудь · рекорд'],
  [{ last: did('2026-02-26') }, 'Чт,\u00A026\u00A0фев · Грудь'],
  [{ last: did('2026-02-25') }, 'Ср,\u00A025\u00A0фев · Грудь —\u00A07\u00A0дней назад'],
])('what the athlete did last: %j', (row, text) =>
  expect(lastLine(athlete(row), TODAY).text).toBe(text),
);

test.each([
  [{}, 'Ничего не назначено', true],
  [{ next: next(TODAY, { status: 'in_progress' }) }, 'Сейчас · Ноги · идёт', false],
  [
    { next: next('2026-03-01', { status: 'in_progress' }) },
    'Вс,\u00A01\u00A0мар · Ноги · не завершена',
    false,
  ],
  [{ next: next('2026-03-05', { assigned_by_me: true }) }, 'Завтра · Ноги · от вас', false],
  [{ next: next(TODAY, { assigned: true }) }, 'Сегодня · Ноги · от тренера', false],
  [{ next: next(TODAY), gender: 'female' as const }, 'Сегодня · Ноги · сама', false],
  [{ next: next('2026-03-09'), planned_soon: false }, 'Ничего до пн,\u00A09\u00A0мар', true],
])('what comes next: %j', (row, text, strong) =>
  expect(nextLine(athlete(row), TODAY)).toEqual({ text, strong }),
);

test('flags stand in the order in which a coach acts', () => {
  const row = athlete({
    new_count: 1,
    record: { day: TODAY },
    idle_days: 22,
    planned_soon: false,
  });
  expect(flagsFor(row).map(({ text }) => text)).toEqual([
    'Проверить',
    'Рекорд',
    '22\u00A0дня без тренировок',
    'Без плана',
  ]);
  expect(flagsFor(athlete({ idle_days: 6 }))).toEqual([]);
  const now = next(TODAY, { status: 'in_progress' });
  expect(flagsFor(athlete({ idle_days: 22, next: now }))).toEqual([]);
  expect(weekOf(athlete()).label).toBe('0 из 3');
});

test('plans that wait for the server count already', () => {
  const bare = athlete({ planned_soon: false });
  const seen = (row: CoachAthleteRow, ...queue: OutboxEntry[]) => {
    const { next: shown, planned_soon } = withPendingPlans(row, queue, TODAY);
    return [shown?.id, shown?.day, planned_soon];
  };
  expect(seen(bare, waiting('w', '2026-03-06'))).toEqual(['w', '2026-03-06', true]);
  expect(seen(bare, waiting('w', '2026-03-07'))).toEqual(['w', '2026-03-07', false]);
  expect(seen(bare, waiting('w', '2026-03-11'))).toEqual([undefined, undefined, false]);

  const planned = athlete({ next: next('2026-03-06') });
  expect(seen(planned, waiting('w', '2026-03-05'))[0]).toBe('w');
  expect(seen(planned, waiting('w', '2026-03-06'))[0]).toBe('next');
  expect(seen(planned, waiting('next', '2026-03-08'))).toEqual(['next', '2026-03-08', true]);
  const running = athlete({ next: next('2026-03-06', { status: 'in_progress' }) });
  expect(seen(running, waiting('w', TODAY))[0]).toBe('next');

  const left = [
    waiting('w', '2026-03-03'),
    waiting('w', TODAY, { queued: { coachAction: 'note' } }),
    waiting('w', TODAY, { queued: { syncFailure: { parked: true } } }),
    waiting('w', TODAY, { profile_id: 'b' }),
  ];
  expect(withPendingPlans(bare, left, TODAY)).toBe(bare);
});

test('the list begins with who needs attention, then who trained last, then by name', () => {
  const rows = [
    athlete({ profile_id: 'Яна', display_name: 'Яна' }),
    athlete({ profile_id: 'Ёлкин', display_name: 'Ёлкин' }),
    athlete({ profile_id: 'вчера', last: did('2026-03-03') }),
    athlete({ profile_id: 'давно', last: did('2026-01-03'), new_count: 1 }),
  ];
  expect(sortAthletes(rows).map(row => row.profile_id)).toEqual(['давно', 'вчера', 'Ёлкин', 'Яна']);

  const diary = (id: string) => ({ id, display_name: id }) as Profile;
  const all = orderAthletes(['новый', 'Яна', 'Ёлкин'].map(diary), rows);
  expect(all.map(({ profile }) => profile.id)).toEqual(['Ёлкин', 'Яна', 'новый']);
  expect(shownAthletes(all, ' ЕЛК ', 'all').map(({ profile }) => profile.id)).toEqual(['Ёлкин']);
  expect(shownAthletes(all, '', 'noPlan')).toEqual([]);
});

test('without an answer of the server the list still finds the invited, and hides nobody else', () => {
  const joined = { id: 'joined', role: 'owner', subject_user_id: 'her' } as Profile;
  const invited = { id: 'invited', role: 'owner', subject_user_id: null } as Profile;
  const shown = (filter: AthletesFilter) =>
    shownAthletes([{ profile: joined }, { profile: invited }], '', filter).map(
      ({ profile }) => profile.id,
    );
  expect(shown('invited')).toEqual(['invited']);
  expect(shown('check')).toEqual(['joined', 'invited']);

  // Who was put into the archive hasn't registered by that, and an empty list has no plans.
  const why = (filter: AthletesFilter, listed: Profile[], archived: Profile[]) =>
    emptyListText('', filter, orderAthletes(listed, []), archived);
  expect([
    why('invited', [joined], []),
    why('invited', [joined], [invited]),
    why('noPlan', [joined], []),
    why('noPlan', [], [invited]),
    why('check', [], []),
  ]).toEqual([
    'Все приглашённые зарегистрировались',
    'Приглашённых в списке нет',
    'У всех есть план на ближайшие 3 дня',
    'Все спортсмены в архиве',
    'Спортсменов пока нет',
  ]);
});
