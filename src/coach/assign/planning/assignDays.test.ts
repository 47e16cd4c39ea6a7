import { copyLabel } from '@/coach/assign/copying/copyTexts';
import { alreadyPlannedDays, workoutsToRepeat } from '@/coach/assign/planning/alreadyPlannedDays';
import { assignDays, assignLabel, busyTitles } from '@/coach/assign/planning/assignDays';
import { dayKey } from '@/foundation/language/days';
import type { WorkoutListItem } from '@/records/workoutRecords';

const workout = (over: Partial<WorkoutListItem>) =>
  ({ id: 'W', profile_id: 'P', status: 'planned', title: null, ...over }) as WorkoutListItem;

test('fourteen days are offered, also over the change of a month and of the clock', () => {
  const days = assignDays('2026-03-20');
  expect([days.length, new Set(days).size, days[0], days[9], days[13]]).toEqual([
    14,
    14,
    '2026-03-20',
    '2026-03-29',
    '2026-04-02',
  ]);
});

test('the button counts the days', () => {
  expect([0, 1, 3, 5, 11, 14].map(count => assignLabel(count))).toEqual([
    'Выберите дни',
    'Назначить на 1 день',
    'Назначить на 3 дня',
    'Назначить на 5 дней',
    'Назначить на 11 дней',
    'Назначить на 14 дней',
  ]);
});

test('the button that copies says to how many and for when', () => {
  expect(
    [0, 1, 3, 4, 21].map(count => copyLabel(count, '2026-01-05', new Date(2026, 0, 2))),
  ).toEqual([
    'Выберите спортсменов',
    'Назначить одному на пн, 5 янв',
    'Назначить троим на пн, 5 янв',
    'Назначить 4 спортсменам на пн, 5 янв',
    'Назначить 21 спортсмену на пн, 5 янв',
  ]);
});

test('a day is busy with its plans and with what was done on it by the local clock', () => {
  const late = new Date(2026, 0, 5, 23, 50);
  const workouts = [
    workout({ title: ' Верх ', scheduled_on: '2026-01-05' }),
    workout({ status: 'done', computed_title: 'Ноги', started_at: late.toISOString() }),
    workout({ status: 'in_progress', title: 'Идёт', started_at: late.toISOString() }),
    workout({ title: 'Низ', scheduled_on: '2026-01-06' }),
  ];
  expect(busyTitles(workouts, dayKey(late))).toEqual(['Верх', 'Ноги']);
  expect(busyTitles(workouts, '2026-01-07')).toEqual([]);
});

test('the same template or the same title on a day is found before it is planned twice', () => {
  const days = ['2026-01-05', '2026-01-06'];
  const workouts = [
    workout({ title: 'Верх', source_template_id: 'upper', scheduled_on: '2026-01-05' }),
    workout({ title: 'Верх', scheduled_on: '2026-01-06T00:00:00Z' }),
    workout({ title: 'Верх', source_template_id: 'upper', status: 'done', started_at: days[1] }),
  ];
  expect(alreadyPlannedDays(workouts, days, { templateId: 'upper' })).toEqual(['2026-01-05']);
  expect(alreadyPlannedDays(workouts, days, { title: 'Верх' })).toEqual(days);
  // The plan on this day has lost its title and is recognised by its template.
  const own = { title: 'Верх от тренера', templateId: 'upper' };
  expect(alreadyPlannedDays(workouts, days, own)).toEqual(['2026-01-05']);
  for (const nothing of [{}, { templateId: null }, { title: null }]) {
    expect(alreadyPlannedDays(workouts, days, nothing)).toEqual([]);
  }
});

test('the latest twenty workouts can be repeated, and an older one that was asked for', () => {
  const workouts = Array.from({ length: 25 }, (_, index) =>
    workout({ id: `${index}`, status: 'done', started_at: `2026-01-${10 + index}T10:00:00Z` }),
  );
  const ids = (chosen: string | null) => workoutsToRepeat(workouts, chosen).map(({ id }) => id);
  expect([ids(null).length, ids(null)[0], ids('24').length]).toEqual([20, '24', 20]);
  expect(ids('2').slice(0, 2)).toEqual(['2', '24']);
});
