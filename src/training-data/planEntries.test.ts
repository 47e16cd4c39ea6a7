import { NBSP } from '@/foundation/language/russian';
import type { CatalogExercise, ExerciseKind, WorkoutDetail } from '@/records/workoutRecords';
import type { LocalWorkoutExercise } from '@/records/workoutTypes';
import { lastHint, lastTimes, topSet } from '@/training-data/lastTimes';
import {
  customReps,
  customWeight,
  estimateMinutes,
  formatRange,
  planExercise,
  planSet,
  repsRange,
  swapInPlan,
  withLevel,
  withSetCount,
} from '@/training-data/planEntries';

const exercise = (id: string, kind: ExerciseKind, equipment = 'barbell'): CatalogExercise => ({
  id,
  slug: id,
  name: id,
  kind,
  equipment,
  primary_muscle: 'chest',
});

const bench = exercise('bench', 'weight_reps');
const curls = exercise('curls', 'weight_reps', 'dumbbell');
const pullUps = exercise('pull-ups', 'bodyweight_reps');
const run = exercise('run', 'distance_time');

const entry = (kg: number[], more: Partial<LocalWorkoutExercise> = {}): LocalWorkoutExercise => ({
  id: 'entry',
  exercise_id: 'bench',
  position: 2,
  intensity_level: 'medium',
  note: 'узкий хват',
  sets: kg.map((target_weight_kg, at) =>
    planSet(at + 1, { target_weight_kg, target_reps_min: 8, target_reps_max: 12 }),
  ),
  ...more,
});

const set = (weight_kg: number | null, reps: number | null) => ({
  weight_kg,
  reps,
  duration_s: null,
  distance_m: null,
});

const weights = (of: LocalWorkoutExercise) => of.sets.map(item => item.target_weight_kg);

test('the last time is the newest workout in which a set of the exercise was done', () => {
  const done = (at: string | null, kg: number) => ({
    id: String(kg),
    position: 1,
    set_type: 'warmup' as const,
    completed_at: at,
    actual_weight_kg: kg,
    actual_reps: 5,
  });
  const workout = (sets: ReturnType<typeof done>[]) =>
    ({ exercises: [{ exercise_id: 'bench', intensity_level: 'heavy', sets }] }) as WorkoutDetail;
  const last = lastTimes([
    workout([done(null, 90)]),
    workout([done('2026-01-05T10:00:00Z', 80), done(null, 85)]),
    workout([done('2026-01-01T10:00:00Z', 70)]),
  ]);
  expect(last.get('bench')).toEqual({
    sets: [{ ...set(80, 5), warmup: true }],
    intensity: 'heavy',
  });
});

test('the top set is the heaviest, then the one with most reps, then the first', () => {
  expect(topSet([set(100, 5), set(100, 6)], 'weight_reps')).toEqual(set(100, 6));
  expect(topSet([set(60, 12), set(62.5, 3)], 'weight_reps')).toEqual(set(62.5, 3));
  expect(topSet([set(60, 12), set(62.5, 3)], 'bodyweight_reps')).toEqual(set(60, 12));
  expect(topSet([], 'time')).toBeNull();
});

test('the hint tells the last time, and the maximum only where weights are lifted', () => {
  const last = { sets: [set(82.5, 6)], intensity: null };
  expect(lastHint('weight_reps', null, 101.6)).toBe(
    `ещё не делали · 1ПМ${NBSP}≈${NBSP}102${NBSP}кг`,
  );
  expect(lastHint('weight_reps', null, 101.6, false)).toBe(`1ПМ${NBSP}≈${NBSP}102${NBSP}кг`);
  expect(lastHint('weight_reps', null, null, false)).toBe('');
  expect(lastHint('weight_reps', last, 0)).toBe(`прошлый раз 82,5${NBSP}×${NBSP}6`);
  expect(lastHint('bodyweight_reps', last, 100)).toBe(`прошлый раз ×${NBSP}6`);
});

test('an entry keeps one to twelve sets and grows by copies of its last', () => {
  expect(withSetCount(entry([60, 70]), 0).sets).toHaveLength(1);
  expect(withSetCount(entry([60, 70]), 20).sets).toHaveLength(12);
  const grown = withSetCount(entry([60, 70]), 4);
  expect(grown.sets.map(item => [item.position, item.actual_weight_kg])).toEqual([
    [1, 60],
    [2, 70],
    [3, 70],
    [4, 70],
  ]);
  expect(new Set(grown.sets.map(item => item.id)).size).toBe(4);
});

test('a level brings its number of sets, its reps and a weight of its zone', () => {
  const heavy = withLevel(entry([60, 60]), 'heavy', bench, 100, {});
  expect(heavy.intensity_level).toBe('heavy');
  expect(weights(heavy)).toEqual([75, 75, 75]);
  expect(repsRange(heavy)).toEqual([4, 6]);
  expect(withLevel(entry([50, 50, 50, 50, 50, 50]), 'light', bench, 100, {}).sets).toHaveLength(5);

  const kept = withLevel(entry([60, 65]), 'heavy', bench, 100, { reps: true, weight: true });
  expect(weights(kept)).toEqual([60, 65, 65]);
  expect(repsRange(kept)).toEqual([8, 12]);
  expect(weights(withLevel(entry([60, 65]), null, bench, 100, {}))).toEqual([60, 65]);
});

test('what the user chose himself is told from what the level gave', () => {
  const prescribed = entry([65, 65, 65]);
  expect([customReps(prescribed), customWeight(prescribed, bench, 100)]).toEqual([false, false]);
  expect(customReps({ ...prescribed, intensity_level: 'heavy' })).toBe(true);
  expect(customWeight(entry([65, 70]), bench, 100)).toBe(true);
  expect(customWeight(entry([80, 80]), bench, 100)).toBe(true);
  expect(customWeight(entry([80, 80]), bench, null)).toBe(false);
});

test('a new entry repeats the last time, or starts in the middle', () => {
  const last = { sets: [set(70, 8), set(75, 5)], intensity: null };
  const planned = planExercise('bench', bench, last, 100);
  expect([planned.intensity_level, weights(planned)]).toEqual(['medium', [75, 75]]);
  expect(weights(planExercise('new', null, null, null))).toEqual([null, null, null]);
  expect(weights(planExercise('curls', curls, null, 33))).toEqual([20, 20, 20]);
  expect(weights(planExercise('pull-ups', pullUps, last, 100))).toEqual([null, null]);
  const lightest = { sets: [set(0.5, 20)], intensity: 'light' as const };
  expect(weights(planExercise('curls', curls, lightest, 0.83))).toEqual([0.5]);

  const lastRun = { weight_kg: null, reps: null, duration_s: 1800, distance_m: 5000 };
  expect(planExercise('run', run, { sets: [lastRun], intensity: 'heavy' }, 100)).toMatchObject({
    intensity_level: null,
    sets: [{ target_duration_s: 1800, target_distance_m: 5000, target_reps_min: null }],
  });
});

test('a swap keeps the place in the workout and remembers the first exercise until it is back', () => {
  const old = entry([60, 60], { superset_group: 1, local_previous: [] });
  old.sets = old.sets.map((item, at) => ({ ...item, round: at + 1 }));
  const swapped = swapInPlan(old, curls, null, 33);
  expect(swapped).toMatchObject({
    exercise_id: 'curls',
    position: 2,
    superset_group: 1,
    note: null,
    replaces: 'bench',
    sets: [
      { round: 1, target_weight_kg: 20, target_reps_max: 12 },
      { round: 2, target_weight_kg: 20 },
    ],
  });
  expect(swapped).not.toHaveProperty('local_previous');
  const cardio = swapInPlan(swapped, run, null, null);
  expect(cardio).toMatchObject({ replaces: 'bench', intensity_level: null });
  expect(repsRange(cardio)).toBeNull();
  expect(swapInPlan(cardio, bench, null, null)).not.toHaveProperty('replaces');
});

test('ranges and minutes are short to read', () => {
  expect([null, [8, 8], [2.5, 12]].map(range => formatRange(range as [number, number]))).toEqual([
    '—',
    '8',
    '2.5–12',
  ]);
  const catalog = new Map([bench, run].map(item => [item.id, item]));
  const cardio = entry([], { exercise_id: 'run', sets: [planSet(1, { target_duration_s: 1800 })] });
  expect(estimateMinutes([entry([1, 2, 3])], catalog)).toBe(10);
  expect(estimateMinutes([cardio], catalog)).toBe(30);
  expect(estimateMinutes([], catalog)).toBe(5);
});
