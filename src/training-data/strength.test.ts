import type {
  CatalogExercise,
  OneRmEntry,
  SetRecord,
  WorkoutDetail,
} from '@/records/workoutRecords';
import { recoveryWorkouts } from '@/training-data/recovery';
import {
  exerciseSessions,
  groupSummary,
  growthOf,
  oneRmCandidates,
  strengthCandidates,
  strengthWorkouts,
  trendPoints,
} from '@/training-data/strength';

const catalog = new Map(
  [
    { id: 'curls', kind: 'weight_reps', primary_muscle: 'biceps' },
    { id: 'rows', kind: 'weight_reps', primary_muscle: 'lats' },
    { id: 'squats', kind: 'weight_reps', primary_muscle: 'quads' },
    { id: 'pull-ups', kind: 'bodyweight_reps', primary_muscle: 'lats' },
  ].map(item => [item.id, item as CatalogExercise]),
);

const set = (kg: number, reps: number, more: Partial<SetRecord> = {}) =>
  ({
    set_type: 'working',
    completed_at: '2026-01-01',
    actual_weight_kg: kg,
    actual_reps: reps,
    ...more,
  }) as SetRecord;

const workout = (day: number, exercises: Record<string, SetRecord[]>) =>
  ({
    id: `w${day}`,
    status: 'done',
    started_at: new Date(2026, 0, day).toISOString(),
    exercises: Object.entries(exercises).map(([exercise_id, sets]) => ({ exercise_id, sets })),
  }) as WorkoutDetail;

test('warm-ups count as lifted weight, but not as a workout of the group', () => {
  const warmUp = set(40, 10, { set_type: 'warmup' });
  const total = groupSummary(
    [
      workout(1, { curls: [set(20, 10)], rows: [set(50, 10)], 'pull-ups': [set(10, 5)] }),
      workout(2, { squats: [warmUp, set(100, 5, { completed_at: null })], unknown: [set(1, 1)] }),
    ],
    catalog,
  );
  expect(total).toEqual({
    arm: { workouts: 1, volume: 200 },
    trunk: { workouts: 1, volume: 500 },
    leg: { workouts: 0, volume: 400 },
  });
});

test('sessions hold the working sets of weight exercises, oldest first', () => {
  const sessions = exerciseSessions(
    [
      workout(9, { rows: [set(60, 10, { is_record: true })], 'pull-ups': [set(10, 5)] }),
      workout(2, {
        unknown: [set(80, 1)],
        valueOf: [set(80, 1)],
        rows: [
          set(50, 12, { position: 2, estimated_one_rm_kg: 70 }),
          set(70, 1, { position: 1 }),
          set(90, 5, { position: 3, set_type: 'warmup' }),
          set(0, 5, { position: 4 }),
        ],
      }),
    ],
    catalog,
  );
  expect([...sessions.keys()]).toEqual(['rows', 'unknown', 'valueOf']);
  const [first, last] = sessions.get('rows') ?? [];
  expect(first).toMatchObject({
    workoutId: 'w2',
    best: 70,
    bestSet: { weight: 70 },
    record: false,
  });
  expect(first?.sets).toHaveLength(2);
  expect(last).toMatchObject({ workoutId: 'w9', best: 80, record: true });
  expect(strengthCandidates(sessions, { unknown: 80, rows: 80, squats: 1 })).toEqual([
    'rows',
    'unknown',
  ]);
  expect(strengthCandidates(sessions, { unknown: 80, rows: 80 }, 1)).toEqual(['rows']);
});

test('of equal starts the session that was stored first comes first', () => {
  const [last, first] = [workout(2, { rows: [set(60, 1)] }), workout(2, { rows: [set(50, 1)] })];
  expect(
    exerciseSessions([last, first], catalog)
      .get('rows')
      ?.map(({ best }) => best),
  ).toEqual([50, 60]);
});

test('exercises trained last are offered first, then the rest with a maximum', () => {
  const workouts = [
    workout(1, { rows: [] }),
    workout(5, { squats: [], curls: [], constructor: [] }),
  ];
  const oneRms = { other: 10, rows: 80, curls: 30, squats: 120 };
  expect(oneRmCandidates(oneRms, workouts, 9)).toEqual(['squats', 'curls', 'rows', 'other']);
  expect(oneRmCandidates(oneRms, workouts, 2)).toEqual(['squats', 'curls']);
});

const since = new Date('2026-01-10T00:00:00Z');
const entry = (day: string, one_rm_kg: number, source = 'workout'): OneRmEntry => ({
  id: day,
  recorded_at: `2026-01-${day}T00:00:00Z`,
  one_rm_kg,
  source,
});

test.each([
  [
    'against the last value before',
    [entry('01', 90), entry('05', 100), entry('12', 97.46)],
    [100, -2.5, true],
  ],
  ['against the first one inside', [entry('10', 90), entry('12', 95)], [90, 5, true]],
  ['with nothing to compare', [entry('12', 95), entry('13', 99, 'manual')], [95, 0, false]],
  ['of a value from before', [entry('05', 95)], [95, 0, true]],
])('growth %s', (_, history, [start, delta, baseline]) => {
  expect(growthOf(history, since)).toMatchObject({ start, delta, baseline });
});

test('typed values alone make no growth', () => {
  expect(growthOf([entry('12', 95, 'manual')], since)).toBeNull();
  expect(growthOf(undefined, since)).toBeNull();
});

test('a trend is drawn from two workouts, otherwise from the history', () => {
  const sessions =
    exerciseSessions(
      [workout(3, { rows: [set(60, 10)] }), workout(1, { rows: [set(50, 1)] })],
      catalog,
    ).get('rows') ?? [];
  expect(trendPoints(sessions, [], since).map(point => point.y)).toEqual([50, 80]);
  const history = [entry('01', 90), entry('05', 92), entry('12', 95), entry('13', 70, 'manual')];
  expect(trendPoints(sessions.slice(1), history, since)).toEqual([
    { t: since.getTime(), y: 92, record: false },
    { t: Date.parse('2026-01-12T00:00:00Z'), y: 95, record: false },
  ]);
});

test('neither rides nor what lies ahead take a place among the workouts that are read', () => {
  const now = new Date('2026-03-01T12:00:00Z');
  const done = (id: string, daysAgo: number, volume_kg: number) => ({
    id,
    status: 'done',
    volume_kg,
    started_at: new Date(now.getTime() - daysAgo * 86_400_000).toISOString(),
  });
  const rides = Array.from({ length: 50 }, (_, at) => done(`ride ${at}`, at / 4, 0));
  const ahead = Array.from({ length: 40 }, (_, at) => done(`ahead ${at}`, -2, 5000));
  const history = [...ahead, ...rides, done('squats', 13, 5000), done('bench', 50, 3000)];
  expect(strengthWorkouts(history, now).map(({ id }) => id)).toEqual(['squats', 'bench']);
  const resting = recoveryWorkouts(history, now);
  expect([resting[0]?.id, resting.at(-1)?.id]).toEqual(['ride 0', 'squats']);

  // Beyond the workouts that were read, a maximum alone tells that an exercise may have grown.
  expect(strengthCandidates(new Map(), { bench: 100 }, 16, false)).toEqual(['bench']);
});
