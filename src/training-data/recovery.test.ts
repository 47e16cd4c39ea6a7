/*
 * Pins down the recovery arithmetic with a fixed clock and a small catalog. The helpers build only
 * the fields that the calculation reads, and `chest` narrows the result to one muscle so that each
 * case can be worked out by hand.
 */
import type {
  CatalogExercise,
  IntensityLevel,
  SetRecord,
  WorkoutDetail,
  WorkoutExerciseRecord,
} from '@/records/workoutRecords';
import { recentDoneWorkouts, recoveryRows } from '@/training-data/recovery';

/**
 * Months count from zero, so this is 14 January at 14:00 local time.
 */
const NOW = new Date(2026, 0, 14, 14);

const catalog = new Map(
  [
    { id: 'bench', primary_muscle: 'chest', secondary_muscles: ['triceps', 'front_delts'] },
    { id: 'fly', primary_muscle: 'chest' },
    { id: 'dips', primary_muscle: 'triceps', secondary_muscles: ['chest', 'cardio'] },
    { id: 'run', primary_muscle: 'cardio', secondary_muscles: ['quads'] },
  ].map(item => [item.id, item as CatalogExercise]),
);

const done = (count: number, set_type: SetRecord['set_type'] = 'working') =>
  Array.from({ length: count }, () => ({ set_type, completed_at: '2026-01-01' }) as SetRecord);

const entry = (
  exercise_id: string,
  level: IntensityLevel | null,
  sets: SetRecord[],
  days?: number,
) => ({ exercise_id, intensity_level: level, sets, recovery_days: days }) as WorkoutExerciseRecord;

/**
 * Sessions start at 20:00, later than the clock time of NOW. One from two days ago is only 42
 * hours old but must count as two days, and one from today lies ahead of NOW and must count as day
 * 0.
 */
const workout = (daysAgo: number, ...exercises: WorkoutExerciseRecord[]) =>
  ({
    status: 'done',
    started_at: new Date(2026, 0, 14 - daysAgo, 20).toISOString(),
    exercises,
  }) as WorkoutDetail;

const chest = (...workouts: WorkoutDetail[]) =>
  recoveryRows(workouts, catalog, NOW).find(row => row.muscle === 'chest');

// Three working sets give a volume factor of 1, so medium keeps its 4 days. For triceps both the
// sets and the reference are halved, the factor stays 1 and 2 days remain.
test('the primary muscle needs the days of the level, the secondary ones half of them', () => {
  const sets = [...done(1, 'warmup'), ...done(3)];
  const rows = recoveryRows([workout(2, entry('bench', 'medium', sets))], catalog, NOW);
  expect(rows.map(row => [row.muscle, row.need, row.passed, row.left])).toEqual([
    ['chest', 4, 2, 2],
    ['triceps', 2, 2, 0],
    ['front_delts', 2, 2, 0],
  ]);
});

// Twelve sets would double the 4 days, but the factor stops at 1.3: 5.2 rounds to 5. One set is
// raised to 0.6: 2.4 rounds to 2. No level counts as medium.
test.each([
  ['medium', 12, 5],
  ['medium', 1, 2],
  ['light', 1, 1],
  [null, 3, 4],
] as const)('%s with %s sets takes %s days', (level, sets, need) => {
  expect(chest(workout(0, entry('fly', level, done(sets))))?.left).toBe(need);
});

test('a session before the muscle was ready adds to the wait', () => {
  const heavy = (days: number, sets: number) => workout(days, entry('fly', 'heavy', done(sets)));
  const medium = (days: number) => workout(days, entry('fly', 'medium', done(3)));
  // Heavy work takes 7 days, so both sessions end on day 2 from now. The second came 4 days too
  // early; half of that is added, which makes day 4.
  expect(chest(heavy(5, 3), medium(2))).toMatchObject({
    need: 6,
    passed: 2,
    left: 4,
    carried: 2,
    stacked: ['heavy'],
    sessions: [5, 2],
  });
  // Each session needs 9 days. Readiness moves from day 7 to 12 and would reach 16, but is capped
  // at 14 days after the latest session: 14 − 9 = 5 carried.
  expect(chest(heavy(0, 12), heavy(1, 12), heavy(2, 12))).toMatchObject({ left: 14, carried: 5 });
  // The older session was over on day −6, before the next on day −3, so the chain starts afresh.
  expect(chest(medium(10), medium(3))).toMatchObject({ left: 1, sessions: [3], stacked: [] });
});

// One set and two sets add up to the reference of three, so the 7 days of the harder exercise stay
// as they are.
test('a day adds up, and its hardest exercise decides', () => {
  const day = [entry('fly', 'medium', done(1), 4), entry('bench', 'light', done(2), 7)];
  expect(chest(workout(1, ...day))).toMatchObject({ need: 7, level: 'light', sessions: [1] });
  // Where both need as many days, the exercise whose main muscle this is decides.
  const equal = [entry('dips', 'heavy', done(3), 8), entry('fly', 'medium', done(1), 4)];
  // Dips give the chest half of 8 days, equal to the 4 of the fly, whose share is larger.
  expect(chest(workout(1, ...equal))?.level).toBe('medium');
});

test('cardio, unknown exercises, warm-ups and open sets tire nobody', () => {
  const open = [{ set_type: 'working', completed_at: null } as SetRecord];
  const idle = workout(
    0,
    entry('run', 'heavy', done(3)),
    entry('unknown', 'heavy', done(3)),
    entry('fly', 'heavy', [...done(2, 'warmup'), ...open]),
  );
  expect(
    recoveryRows(
      [idle, { ...workout(0, entry('fly', null, done(3))), status: 'planned' }],
      catalog,
      NOW,
    ),
  ).toEqual([]);
});

test('the window is counted in whole days back from now', () => {
  const at = (ms: number, id: number) => ({
    id,
    status: 'done',
    started_at: new Date(NOW.getTime() - ms).toISOString(),
  });
  const day = 86_400_000;
  const list = [at(14 * day, 1), at(14 * day + 1, 2), at(day, 3), at(2 * day, 4)];
  // Exactly 14 days still counts, one millisecond more doesn't.
  expect(recentDoneWorkouts(list, 14, 10, NOW).map(item => item.id)).toEqual([3, 4, 1]);
  // The limit applies after sorting, so the newest stays although it stands third in the list.
  expect(recentDoneWorkouts(list, 14, 1, NOW).map(item => item.id)).toEqual([3]);
});
