import {
  markOf,
  resultAgainstPlan,
  wasWorkoutPlanned,
} from '@/coach/athlete/result/resultAgainstPlan';
import type { SetRecord, WorkoutDetail } from '@/records/workoutRecords';
import {
  DONE_AT,
  sampleEntry,
  sampleExercise,
  sampleSet,
} from '@/training-data/workout/workoutSamples';

const TARGET = { target_reps_min: 8, target_reps_max: 12, target_weight_kg: 100 };
const set = (reps: number | null, kg: number | null, fields: Partial<SetRecord> = {}) =>
  sampleSet('set', { completed_at: DONE_AT, actual_reps: reps, actual_weight_kg: kg, ...fields });
const planned = (reps: number, kg: number) => set(reps, kg, TARGET);
const timed = (seconds: number, target: number) =>
  set(null, null, { actual_duration_s: seconds, target_duration_s: target });
const run = (metres: number, target: number) =>
  set(null, null, { actual_distance_m: metres, target_distance_m: target });
const catalog = new Map([
  ['bench-exercise', sampleExercise('bench', 'weight_reps')],
  ['pull_up-exercise', sampleExercise('pull_up', 'assisted_bodyweight')],
]);
const SOON = { actual_duration_s: 1500, target_duration_s: 1800 };

test.each<[string, SetRecord[], number, string, string]>([
  ['nothing done', [sampleSet('set')], 3, 'not_done', 'не сделано'],
  ['too few sets', [planned(7, 100), planned(8, 100)], 4, 'less', '2 из 4 подходов'],
  ['too few of 21', [planned(8, 100)], 21, 'less', '1 из 21 подхода'],
  [
    'of two equal differences the first',
    [planned(8, 102.5), planned(12, 97.5)],
    2,
    'more',
    'вес +2,5 кг',
  ],
  ['less weight', [planned(8, 101), planned(12, 97.5)], 2, 'less', 'вес −2,5 кг'],
  ['few repetitions before more weight', [planned(7, 110)], 1, 'less', 'повторов меньше'],
  ['more repetitions', [planned(13, 100)], 1, 'more', 'повторов больше'],
  ['more sets than planned', [planned(8, 100), planned(9, 100)], 1, 'on_plan', 'по плану'],
  ['a plank too short', [timed(20, 60)], 1, 'less', 'время меньше'],
  ['a plank longer than planned', [timed(75, 60)], 1, 'more', 'время больше'],
  ['half a kilometre of five', [run(500, 5000)], 1, 'less', 'дистанция меньше'],
  ['the distance in less time', [{ ...run(5000, 5000), ...SOON }], 1, 'on_plan', 'по плану'],
  ['no targets', [set(5, 40)], 1, 'on_plan', 'по плану'],
])('%s', (_, sets, count, mark, text) => {
  expect(markOf(sets, count)).toEqual({ mark, text, record: false });
});

test('a result beside its plan', () => {
  const entries = [
    sampleEntry('run', '', {
      position: 2,
      sets: [
        set(null, null, { actual_duration_s: 95 }),
        set(null, null, { actual_distance_m: 5250 }),
        set(null, null),
      ],
    }),
    sampleEntry('bench', '', {
      position: 0,
      planned_sets: 4,
      sets: [
        set(10, 40, { set_type: 'warmup', position: 1 }),
        { ...planned(12, 97.5), position: 3 },
        { ...planned(8, 102.5), position: 2, is_record: true },
      ],
    }),
    sampleEntry('squat', 'ooo', { position: 1 }),
  ];
  const times = { started_at: DONE_AT, finished_at: '2024-05-15T10:45:20.000Z' };
  const workout = { ...times, exercises: entries } as unknown as WorkoutDetail;
  const { exercises, ...totals } = resultAgainstPlan(workout, catalog);
  expect(totals).toEqual({ done: 5, planned: 9, minutes: 45, volumeKg: 400 + 820 + 1170 });
  expect(exercises.map(row => [row.id, row.plan, row.fact, row.markText, row.record])).toEqual([
    ['bench', '3×8–12 · 100 кг', '8×102,5 · 12×97,5', '2 из 3 подходов', true],
    ['squat', '3 подхода', '—', 'не сделано', false],
    ['run', '3 подхода', '1 мин 35 с · 5,25 км · ✓', 'по плану', false],
  ]);
  const cardio = [
    [timed(25, 60)],
    [{ ...run(4980, 5000), ...SOON }],
    [{ ...set(null, null), target_distance_m: 500 }],
  ].map((sets, at) => sampleEntry('run', '', { position: at, sets }));
  const { exercises: runs } = resultAgainstPlan(
    { ...workout, exercises: cardio } as WorkoutDetail,
    catalog,
  );
  expect(runs.map(row => [row.plan, row.fact])).toEqual([
    ['1 подх. · 1 мин', '25 с'],
    ['1 подх. · 5 км · 30 мин', '4,98 км за 25 мин'],
    ['1 подх. · 0,5 км', '✓'],
  ]);
  expect(resultAgainstPlan({ ...workout, finished_at: null }, catalog).minutes).toBeNull();
});

const asked = (reps: number | null, kg: number, most = reps) =>
  sampleSet('set', { target_reps_min: reps, target_reps_max: most, target_weight_kg: kg });

test.each<[string, SetRecord[], string]>([
  ['alike', [asked(12, 42.5), asked(12, 42.5)], '2×12 · 42,5 кг'],
  [
    'falling, and one more without a target',
    [asked(12, 42.5), asked(10, 42.5), asked(8, 42.5, 10), set(8, 40)],
    '12×42,5 · 10×42,5 · 8–10×42,5',
  ],
  ['only weights', [asked(null, 80), asked(null, 90)], '80 кг · 90 кг'],
  ['two runs', [run(5000, 5000), { ...run(3000, 3000), ...SOON }], '5 км · 3 км за 30 мин'],
])('the plan of sets that are %s', (_, sets, text) => {
  const exercises = [sampleEntry('bench', '', { sets })];
  expect(resultAgainstPlan({ exercises } as WorkoutDetail).exercises[0]?.plan).toBe(text);
});

test.each([
  ['what was begun without a plan', null, set(5, 40), false],
  ['a day in the calendar', '2024-05-15', set(5, 40), true],
  ['the targets of a template', null, planned(8, 100), true],
])('a plan to compare with: %s', (_, scheduled_on, done, expected) => {
  const exercises = [sampleEntry('bench', '', { sets: [done] })];
  expect(wasWorkoutPlanned({ scheduled_on, exercises } as WorkoutDetail)).toBe(expected);
});

test('the help of a counterweight is no load', () => {
  const sets = [planned(8, 90)];
  const workout = { exercises: [sampleEntry('pull_up', '', { sets })] } as unknown as WorkoutDetail;
  const { volumeKg, exercises } = resultAgainstPlan(workout, catalog);
  expect([volumeKg, exercises[0]?.mark, exercises[0]?.markText]).toEqual([
    0,
    'more',
    'противовес −10 кг',
  ]);
});
