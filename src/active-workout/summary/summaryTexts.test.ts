import {
  changeFromLastTime,
  exerciseLines,
  levelOf,
  recordCards,
} from '@/active-workout/summary/exerciseResults';
import { headlineStats, watchStats } from '@/active-workout/summary/headlineStats';
import { workoutTitle } from '@/active-workout/summary/workoutTitle';
import type { ExerciseKind, SetRecord, WorkoutDetail } from '@/records/workoutRecords';
import { exerciseView } from '@/training-data/workout/exerciseView';
import { localSummary } from '@/training-data/workout/localWorkout';
import { fromServer, localResponse } from '@/training-data/workout/serverWorkout';
import {
  DONE_AT,
  sampleEntry,
  sampleExercise,
  sampleSet,
  sampleWorkout,
} from '@/training-data/workout/workoutSamples';
import { summaryTitle } from '@/training-data/workoutTitles';

/** No-break spaces in the open, so that a wrong one shows. */
const shown = (text: string | null) => text?.replaceAll('\u00A0', '_') ?? null;

const lifted = (id: string, kg: number, reps: number, fields: Partial<SetRecord> = {}) =>
  sampleSet(id, { actual_weight_kg: kg, actual_reps: reps, completed_at: DONE_AT, ...fields });

function view(
  sets: SetRecord[],
  {
    kind = 'weight_reps',
    bar,
    last,
    planned,
  }: { kind?: ExerciseKind; bar?: number; last?: [number, number]; planned?: number } = {},
) {
  const detail = {
    exercises: [
      {
        ...sampleEntry('e', '', { sets }),
        planned_sets: planned ?? null,
        record_one_rm_kg: bar ?? null,
        previous_sets: last ? [{ position: 1, weight_kg: last[0], reps: last[1] }] : [],
      },
    ],
  } as unknown as WorkoutDetail;
  const [entry] = fromServer(detail).exercises;
  if (!entry) throw new Error('no entry');
  return exerciseView(entry, sampleExercise('Жим', kind), null, null);
}

const lines = (...args: Parameters<typeof view>) => {
  const { stats, best } = exerciseLines(view(...args));
  return [shown(stats.join(' · ')), shown(best)];
};

test('what was done of an exercise', () => {
  const sets = [
    lifted('1', 60, 10, { set_type: 'warmup' }),
    lifted('2', 80, 8),
    lifted('3', 90, 5),
  ];
  expect(lines(sets)).toEqual(['2_подхода · 1_690_кг', 'лучший 90_×_5']);
  expect(lines(sets, { planned: 6 })[0]).toBe('2_подхода из_5 · 1_690_кг');
  expect(lines(sets, { kind: 'bodyweight_reps' })).toEqual(['2_подхода', 'повторы 8, 5']);
  const pullUps = [lifted('1', 12.5, 6), lifted('2', 10, 8)];
  expect(lines(pullUps, { kind: 'weighted_bodyweight' })[1]).toBe('12,5_×_6, 10_×_8');
  const unweighted = [sampleSet('1', { actual_reps: 8, completed_at: DONE_AT })];
  expect(lines(unweighted, { kind: 'weighted_bodyweight' })[1]).toBe('повторы 8');
  const run = sampleSet('1', {
    actual_duration_s: 3725,
    actual_distance_m: 900,
    completed_at: DONE_AT,
  });
  expect(lines([run, run], { kind: 'distance_time' })).toEqual([
    '2_подхода · 2:04:10 · 1,8_км',
    null,
  ]);
  expect(lines([sampleSet('1')])).toEqual(['0_подходов из_1', null]);
});

test('records, and the change since the last time', () => {
  const cards = (...args: Parameters<typeof view>) =>
    recordCards([view(...args)]).map(({ title, details }) => shown(`${title}: ${details}`));
  const sets = [lifted('1', 90, 10), lifted('2', 100, 6)];
  expect(cards(sets, { bar: 110 })).toEqual(['Новый 1ПМ — 120_кг: Жим · 90_×_10 · было_110, +10']);
  expect(cards(sets)).toEqual(['Новый 1ПМ — 120_кг: Жим · 90_×_10']);
  expect(cards(sets, { bar: 119.5 })).toEqual([]);

  const [first, again] = [view([lifted('1', 120, 1)], { bar: 110 }), view([lifted('2', 130, 1)])];
  const raised = { ...again, recordBarKg: 120 };
  expect(recordCards([first, raised]).map(card => shown(card.details))).toEqual([
    'Жим · 130_×_1 · было_110, +20',
  ]);

  const change = (last?: [number, number]) => changeFromLastTime(view(sets, { bar: 200, last }));
  const cases: [[number, number] | undefined, number | null][] = [
    [[121.25, 1], -1.2],
    [[121.35, 1], -1.3],
    [[121.15, 1], -1.1],
    [[103.85, 1], 16.2],
    [[120, 1], 0],
    [undefined, null],
  ];
  expect(cases.map(([last]) => change(last))).toEqual(cases.map(([, kg]) => kg));
});

test('a level that the user cleared stays cleared', () => {
  const sets = [lifted('1', 60, 20)];
  const guessed = view(sets);
  expect(levelOf(guessed)).toBe('light');
  const cleared = { ...guessed, local: { ...guessed.local, intensity_source: 'user' as const } };
  expect(levelOf(cleared)).toBeNull();
});

test.each([
  ['Бег', { run: 'x' }],
  ['Кардио', { run: 'x', bike: 'x' }],
  ['Кардио и грудь', { press: 'x', run: 'xx' }],
  ['Грудь', { press: 'xo', run: 'o' }],
  ['Пресс', { plank: 'x' }],
])('a workout without a title is «%s» on its summary and in lists', (name, done) => {
  const catalog = new Map([
    ['press-exercise', sampleExercise('Жим')],
    ['plank-exercise', sampleExercise('Планка', 'time', { primary_muscle: 'abs' })],
    ['run-exercise', sampleExercise('Бег', 'distance_time', { primary_muscle: 'cardio' })],
    ['bike-exercise', sampleExercise('Велосипед', 'time', { primary_muscle: 'cardio' })],
  ]);
  const entries = Object.entries(done).map(([id, sets]) => sampleEntry(id, sets));
  const workout = sampleWorkout(entries, { status: 'done' });
  const listed = localSummary(workout, catalog);
  const stored = localResponse(workout, catalog, {}, {});
  const titles = [workoutTitle(workout, catalog), workoutTitle(workout, catalog, stored)];
  const bound = name.replace(' и ', ' и\u00A0');
  expect([...titles, summaryTitle(listed)]).toEqual([bound, bound, name]);
});

test('the headline figures', () => {
  const catalog = new Map([
    ['bench-exercise', sampleExercise('Жим')],
    ['run-exercise', sampleExercise('Бег', 'distance_time', { primary_muscle: 'cardio' })],
  ]);
  const times = { started_at: '2026-01-05T10:00:00Z', finished_at: '2026-01-05T10:00:20Z' };
  const run = sampleEntry('run', '', {
    sets: [sampleSet('r', { actual_distance_m: 5230, completed_at: DONE_AT })],
  });
  const bench = sampleEntry('bench', '', { sets: [lifted('1', 100, 10), sampleSet('2')] });
  const figures = (...args: Parameters<typeof sampleWorkout>) => {
    const { stats, done, planned } = headlineStats(sampleWorkout(...args), catalog);
    return [...stats.map(({ value, label }) => shown(`${value} ${label}`)), `${done}/${planned}`];
  };
  expect(figures([bench, run], times)).toEqual(['1_000 объём, кг', '0 минут', '2/3']);
  expect(figures([run])).toEqual(['5,23 км', '1/1']);
  expect(figures([])).toEqual(['0/0']);
  expect(workoutTitle(sampleWorkout([run], { status: 'done' }), catalog)).toBe('Бег');
  expect(workoutTitle(sampleWorkout([]), catalog)).toBe('Тренировка');

  const trace = {
    samples: [
      [0, 100],
      [1, 101],
    ] as [number, number][],
    phases: [],
    kcal: 1200,
  };
  expect(watchStats(trace).map(({ value }) => shown(value))).toEqual(['101', '≈ 1_200']);
  expect(watchStats({ ...trace, samples: [] })).toEqual([]);
  expect(watchStats(null, true).map(({ value }) => value)).toEqual(['—']);
});
