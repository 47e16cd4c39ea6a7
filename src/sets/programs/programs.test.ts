import { NBSP } from '@/foundation/language/russian';
import type { WorkoutListItem } from '@/records/workoutRecords';
import {
  matchesWorkoutTemplate,
  placeLine,
  findUpcomingPlan,
  programOverline,
  programPlace,
  programsOf,
  programWorkoutMeta,
  suggestProgramWorkout,
} from '@/sets/programs/programs';
import { FULLBODY_10 } from '@/training-data/library/builtinSets';
import { resolveTemplate } from '@/training-data/library/templateResolution';

import { bySlug } from '../../../server/training/catalogue';

const [program = { id: '', name: '', note: null, workouts: [] }] = programsOf(
  FULLBODY_10.slice(0, 4),
);

const row = (position: number, rest: Partial<WorkoutListItem>) =>
  ({ title: null, source_template_id: `fullbody10-${position}`, ...rest }) as WorkoutListItem;
const done = (...positions: number[]) =>
  positions.map((position, at) =>
    row(position, { status: 'done', started_at: `2025-03-${10 + at}T10:00:00Z` }),
  );

test.each([
  [[], [], 1, 1],
  [[1, 2, 3], [1, 2, 3], 4, 1],
  [[1, 2, 3, 4], [], 1, 2],
  [[1, 3], [1, 3], 4, 1],
  [[2, 1], [1, 2], 2, 1],
  [[1, 4, 1, 1], [1], 2, 2],
])('after the workouts %j', (positions, inLap, next, round) => {
  const place = programPlace(program, done(...positions).reverse());
  expect([...place.donePositions].sort((a, b) => a - b)).toEqual(inLap);
  expect([place.nextPosition, place.round]).toEqual([next, round]);
});

test('the workout that is running is taken, but not done', () => {
  const running = (position: number) =>
    row(position, { status: 'in_progress', started_at: '2025-03-19T10:00:00Z' });
  const second = programPlace(program, [running(2), ...done(1)]);
  expect([second.nextPosition, second.doneInLap, second.round]).toEqual([3, 1, 1]);
  const last = programPlace(program, [running(4), ...done(1, 2, 3)]);
  expect([last.nextPosition, last.doneInLap, last.round]).toEqual([1, 3, 1]);
});

test('the suggestion passes over what is planned for the days before', () => {
  const plan = (position: number, scheduled_on: string) =>
    row(position, { status: 'planned', scheduled_on });
  const suggest = (day: string, ...plans: WorkoutListItem[]) =>
    suggestProgramWorkout(program, [...plans, ...done(1)], day, '2025-03-20')?.position;
  expect(suggest('2025-03-22', plan(2, '2025-03-21'))).toBe(3);
  expect(suggest('2025-03-21', plan(2, '2025-03-21'))).toBe(2);
  expect(suggest('2025-03-22', plan(2, '2025-03-19'))).toBe(2);
  const all = [1, 2, 3, 4].map(position => plan(position, '2025-03-20'));
  expect(suggest('2025-03-22', ...all)).toBe(2);
});

test('a workout that starts early fulfils its first plan of the next seven days', () => {
  const [, second] = program.workouts;
  const sunday = new Date(2025, 2, 23, 10);
  const fulfilled = (...plans: [position: number, day: string][]) => {
    const rows = plans.map(([position, scheduled_on]) =>
      row(position, { status: 'planned', scheduled_on }),
    );
    return second && findUpcomingPlan(second, rows, sunday)?.scheduled_on;
  };
  expect(fulfilled([2, '2025-03-24'])).toBe('2025-03-24');
  expect(fulfilled([3, '2025-03-24'], [2, '2025-03-29'], [2, '2025-03-26'])).toBe('2025-03-26');
  expect(fulfilled([2, '2025-03-22'], [2, '2025-03-30'])).toBeUndefined();
});

test('a row without a set is told by its title, unless it is known to have none', () => {
  const old = { title: 'Тренировка 2', source_template_id: null };
  const second = FULLBODY_10[1] ?? { id: '', name: '' };
  expect(matchesWorkoutTemplate(old, second)).toBe(true);
  expect(matchesWorkoutTemplate({ ...old, source_template_known: true }, second)).toBe(false);
});

test('texts', () => {
  const first = programPlace(program, []);
  const second = programPlace(program, done(4));
  const plain = (text: string) => text.replaceAll(NBSP, '_');
  expect([first, second].map(placeLine).map(plain)).toEqual([
    'Сделано 0_из_4',
    'Сделано 0_из_4 · круг_2',
  ]);
  expect(plain(programOverline('Верх', 2))).toBe('ВЕРХ_·_КРУГ_2');
  const [workout = { exercises: [] }] = FULLBODY_10;
  const meta = programWorkoutMeta(workout, resolveTemplate(workout, bySlug));
  expect(plain(meta)).toMatch(/^5_суперсетов · ~\d+_мин$/);
});
