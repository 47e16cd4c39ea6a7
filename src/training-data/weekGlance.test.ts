import { NBSP } from '@/foundation/language/russian';
import type {
  CatalogExercise,
  SetRecord,
  WorkoutDetail,
  WorkoutExerciseRecord,
  WorkoutListItem,
} from '@/records/workoutRecords';
import { recoverySummary } from '@/training-data/readiness';
import type { RecoveryRow } from '@/training-data/recovery';
import {
  chooseToday,
  glance,
  historyByWeek,
  historyMeta,
  plannedForToday,
  repeatCandidates,
  repeatMeta,
  weekDays,
} from '@/training-data/weekGlance';

/** A Wednesday. */
const NOW = new Date(2024, 4, 15, 14);

const row = (more: Partial<WorkoutListItem>) => ({ status: 'done', ...more }) as WorkoutListItem;
const doneOn = (day: number, more: Partial<WorkoutListItem> = {}) =>
  row({ started_at: new Date(2024, 4, day, 10).toISOString(), ...more });
const plannedOn = (day: number, more: Partial<WorkoutListItem> = {}) =>
  row({ status: 'planned', scheduled_on: `2024-05-${day}`, ...more });

test('the strip tells each day of the week by sight and by ear', () => {
  const days = weekDays(
    [
      plannedOn(13),
      plannedOn(14, { started_at: '2024-05-14T10:00:00Z' }),
      doneOn(15, { title: 'Грудь и трицепс', volume_kg: 3000 }),
      plannedOn(15, { title: 'Ноги' }),
      plannedOn(16, { title: 'Спина' }),
      plannedOn(16, { title: 'Руки', assigned_by_user_id: 'coach' }),
      doneOn(18, { volume_kg: 6500 }),
      doneOn(20),
    ],
    NOW,
  );
  expect(days.map(day => [day.label, day.date, day.kind, day.step])).toEqual([
    ['пн', 13, 'missed', 0],
    ['вт', 14, 'none', 0],
    ['ср', 15, 'done', 1],
    ['чт', 16, 'plan', 0],
    ['пт', 17, 'none', 0],
    ['сб', 18, 'done', 3],
    ['вс', 19, 'none', 0],
  ]);
  expect(days.slice(0, 4).map(day => day.a11y)).toEqual([
    'Понедельник, 13 мая, Тренировка, не сделана',
    'Вторник, 14 мая',
    'Сегодня, среда, 15 мая, Грудь и трицепс, сделана',
    'Четверг, 16 мая, Руки, Спина, запланированы',
  ]);
});

test("the coach's plan comes first today", () => {
  const coached = plannedOn(15, { assigned_by_user_id: 'coach' });
  expect(plannedForToday([plannedOn(15), coached, plannedOn(16)], NOW)).toBe(coached);
  expect(plannedForToday([plannedOn(16)], NOW)).toBeNull();
});

test('the main card is about what is nearest', () => {
  const none = { active: false, plan: false, program: false, first: false, wide: false };
  expect(chooseToday({ ...none, active: true, plan: true, wide: true })).toEqual({
    hero: 'active',
    programLine: false,
    planInColumn: true,
  });
  expect(chooseToday({ ...none, plan: true, program: true, wide: true })).toEqual({
    hero: 'plan',
    programLine: true,
    planInColumn: false,
  });
  expect(chooseToday(none).hero).toBe('free');
});

test('recovery is summed up by body area in one sentence each', () => {
  const rows = [
    { muscle: 'chest', left: 2 },
    { muscle: 'biceps', left: 0 },
    { muscle: 'triceps', left: 1 },
  ] as RecoveryRow[];
  expect(recoverySummary(rows)).toMatchObject({
    resting: ['руки', 'грудь'],
    label: `Готовы: спина, плечи, ноги и${NBSP}пресс. Почти готовы: руки. Восстанавливаются: грудь.`,
  });
});

const catalog = new Map(
  [
    { id: 'bench', kind: 'weight_reps', primary_muscle: 'chest', secondary_muscles: ['triceps'] },
    { id: 'dips', kind: 'weighted_bodyweight', primary_muscle: 'triceps' },
    { id: 'run', name: 'Беговая дорожка', kind: 'distance_time', primary_muscle: 'cardio' },
  ].map(item => [item.id, item as CatalogExercise]),
);

const entry = (exercise_id: string, done: number, open: number) =>
  ({
    exercise_id,
    sets: Array.from({ length: done + open }, (_, at): Partial<SetRecord> => ({
      completed_at: at < done ? '2024-05-15T10:00:00Z' : null,
    })),
  }) as WorkoutExerciseRecord;

const workout = (status: WorkoutDetail['status'], ...exercises: WorkoutExerciseRecord[]) => ({
  title: ' ',
  status,
  exercises,
});

test('a glance counts what was done, or all of a plan', () => {
  const entries = [entry('bench', 3, 1), entry('dips', 0, 2)];
  expect(glance(workout('done', ...entries), catalog)).toMatchObject({
    title: 'Грудь',
    sets: 3,
    exerciseCount: 1,
    exerciseIds: ['bench', 'dips'],
    secondary: ['triceps'],
  });
  expect(glance(workout('planned', ...entries), catalog)).toMatchObject({
    title: `Грудь и${NBSP}трицепс`,
    sets: 6,
    exerciseCount: 2,
  });
  expect(glance(workout('done', entry('run', 1, 0)), catalog)).toMatchObject({
    cardioName: 'Беговая дорожка',
    primary: ['cardio'],
  });
});

test('one workout of each title or choice of exercises can be repeated, the newest', () => {
  const seen = (...exerciseIds: string[]) => ({ ...glance(workout('done'), catalog), exerciseIds });
  const rows = [
    doneOn(1, { id: 'old legs', title: ' Ноги ', exercise_count: 3 }),
    doneOn(9, { id: 'legs', title: 'ноги', exercise_count: 3 }),
    doneOn(8, { id: 'a', exercise_count: 2 }),
    doneOn(7, { id: 'same as a', exercise_count: 2 }),
    doneOn(6, { id: 'unknown', exercise_count: 2 }),
    doneOn(5, { id: 'empty', title: 'Пусто', exercise_count: 0 }),
  ];
  const glances = new Map([
    ['a', seen('bench', 'dips', 'bench')],
    ['same as a', seen('dips', 'bench')],
  ]);
  expect(repeatCandidates(rows, glances, 9).map(item => item.id)).toEqual(['legs', 'a']);
  expect(repeatCandidates(rows, glances, 1).map(item => item.id)).toEqual(['legs']);
});

test('the history is parted by weeks with their totals', () => {
  const weeks = historyByWeek(
    [doneOn(14, { volume_kg: 500 }), doneOn(13, { volume_kg: 12_000 }), doneOn(11), doneOn(1)],
    NOW,
  );
  expect(weeks.map(({ title, total, items }) => [title, total, items.length])).toEqual([
    ['Эта неделя', `2${NBSP}тренировки · 12,5${NBSP}т`, 2],
    [`6–12${NBSP}мая${NBSP}2024`, `1${NBSP}тренировка`, 1],
    [`29${NBSP}апреля${NBSP}2024${NBSP}– 5${NBSP}мая${NBSP}2024`, `1${NBSP}тренировка`, 1],
  ]);
  expect(weeks[0]?.key).toBe(new Date(2024, 4, 13).getTime());
});

test('a row says when and how much', () => {
  const strength = doneOn(13, { exercise_count: 5, completed_sets: 18, volume_kg: 12_500 });
  const date = `пн, 13${NBSP}мая`;
  expect(historyMeta(strength)).toBe(`${date} · 5${NBSP}упр. · 18${NBSP}подх. · 12,5${NBSP}т`);
  expect(repeatMeta(strength)).toBe(`5${NBSP}упр. · ${date}`);

  const run = doneOn(13, { exercise_count: 1, cardio_duration_s: 1800, cardio_distance_m: 5000 });
  const seen = glance(workout('done', entry('run', 1, 0)), catalog);
  expect(historyMeta(run, seen)).toBe(`${date} · беговая дорожка · 5${NBSP}км`);
  expect(historyMeta(run)).toBe(`${date} · 5${NBSP}км`);
});
