import type { CatalogExercise, ExerciseKind, PreviousSet } from '@/records/workoutRecords';
import type { LocalWorkout, ReplaceUndo } from '@/records/workoutTypes';
import {
  keptNote,
  lastSetText,
  replaceExercise,
  swapCandidates,
  swapDifference,
  undoReplace,
} from '@/training-data/workout/exerciseSwap';
import {
  DONE_AT,
  sampleEntry,
  sampleExercise,
  sampleSet,
  sampleWorkout,
} from '@/training-data/workout/workoutSamples';

const ordinary = (text: string | null) => text?.replaceAll('\u00A0', ' ') ?? null;
const last = (weight: number | null, reps: number | null): PreviousSet => ({
  position: 1,
  weight_kg: weight,
  reps,
  duration_s: null,
  distance_m: null,
  level: null,
});
const press = sampleExercise('press', 'weight_reps', {
  mechanics: 'compound',
  secondary_muscles: ['triceps'],
});
const other = (id: string, fields: Partial<CatalogExercise> = {}, kind?: ExerciseKind) =>
  sampleExercise(id, kind, { mechanics: 'compound', secondary_muscles: ['triceps'], ...fields });

test('the closest five, without what does not fit', () => {
  const catalog = [
    press,
    other('used'),
    other('legs', { primary_muscle: 'quads' }),
    other('run', {}, 'time'),
    other('far', { mechanics: 'isolation', secondary_muscles: [], is_unilateral: true }),
    other('one'),
    other('two'),
    other('cable', { equipment: 'cable' }),
    other('three'),
    other('known'),
    other('four'),
  ];
  const found = swapCandidates(press, catalog, null, new Set(['used']), id => id === 'known');
  expect(found.map(exercise => exercise.id)).toEqual(['known', 'cable', 'one', 'two', 'three']);
});

test.each([
  [other('x', { primary_muscle: 'quads', is_unilateral: true }), 'по одной ноге · те же мышцы'],
  [other('x', { is_unilateral: true }), 'по одной руке · те же мышцы'],
  [other('x', { mechanics: 'isolation', secondary_muscles: [] }), 'изолирующее · без трицепса'],
  [other('x', { secondary_muscles: ['front_delts'] }), 'базовое · больше передних дельт'],
  [other('x', { mechanics: null }, 'bodyweight_reps'), 'без веса'],
])('the difference of %#', (exercise, text) => {
  expect(ordinary(swapDifference(press, exercise))).toBe(text);
});

test.each([
  ['weight_reps', [last(60, 8), last(60, 10)], '60 × 10'],
  ['bodyweight_reps', [last(null, 12), last(null, 15)], '× 15'],
  ['weight_reps', [last(60, null)], null],
  ['weight_reps', [], null],
  ['distance_time', [{ ...last(null, null), duration_s: 95, distance_m: 400 }], '1:35 · 400 м'],
] as const)('the last time of %s', (kind, sets, text) => {
  expect(ordinary(lastSetText({ kind }, sets))).toBe(text);
});

test.each([
  [0, 3, null],
  [2, 3, '2 подхода записаны и останутся в «X». Замена — на оставшиеся 3.'],
  [1, 1, '1 подход записан и останется в «X». Замена — на оставшийся 1.'],
  [21, 2, '21 подход записан и останется в «X». Замена — на оставшиеся 2.'],
])('%i done and %i open', (done, open, text) => {
  expect(ordinary(keptNote('X', done, open))).toBe(text);
});

describe('replacing', () => {
  /** Each entry's id, its number of sets and, in a superset, the group. */
  const shapeOf = ({ exercises }: LocalWorkout, { newId }: ReplaceUndo) =>
    exercises.map(
      ({ id, sets, superset_group: group }) =>
        (id === newId ? 'new' : id) + sets.length + (group ? `/${group}` : ''),
    );
  /** Replaces exercise b. */
  const replace = (marks: string, groups: (number | null)[] = []) => {
    const workout = sampleWorkout(
      ['a', 'b', 'c'].map((id, index) =>
        sampleEntry(id, id === 'b' ? marks : 'o', { superset_group: groups[index] ?? null }),
      ),
    );
    const result = replaceExercise(workout, 'b', press, [last(50, 9), last(55, 7)]);
    const shape = result && shapeOf(result.workout, result.undo);
    return { workout, result, shape };
  };

  test.each([
    ['nothing done', 'ooo', [], ['a1', 'new3', 'c1']],
    ['some done', 'xxooo', [], ['a1', 'b2', 'new3', 'c1']],
    ['some done in a superset', 'xo', [1, 1], ['b1', 'a1/1', 'new1/1', 'c1']],
  ])('%s, and back', (_, marks, groups, shape) => {
    const { workout, result, shape: found } = replace(marks, groups);
    expect(found).toEqual(shape);
    expect(result?.workout.exercises.map(entry => entry.position)).toEqual(
      shape.map((_entry, index) => index),
    );
    expect(result && undoReplace(result.workout, result.undo)).toEqual(workout);
  });

  test.each([
    ['nothing done before', 'ooo', [], ['a1', 'new1', 'b2', 'c1']],
    ['some done before', 'xxooo', [], ['a1', 'b4', 'new1', 'c1']],
    ['a superset', 'xoo', [1, 1], ['new1', 'a1/1', 'b2/1', 'c1']],
  ])('taken back with %s, it keeps what was done since', (_, marks, groups, shape) => {
    const { result } = replace(marks, groups);
    if (!result) throw new Error('not replaced');
    const { workout, undo } = result;
    const exercises = workout.exercises.map(entry => {
      if (entry.id === 'b') {
        return { ...entry, sets: entry.sets.map(set => ({ ...set, actual_weight_kg: 62.5 })) };
      }
      const [first, ...rest] = entry.sets;
      if (entry.id !== undo.newId || !first) return entry;
      return { ...entry, sets: [{ ...first, completed_at: DONE_AT }, ...rest] };
    });
    const back = undoReplace({ ...workout, exercises }, undo);
    expect(shapeOf(back, undo)).toEqual(shape);
    expect(back.exercises.filter(entry => entry.replaces)).toEqual([]);
    const old = back.exercises.find(({ id }) => id === 'b');
    const done = old?.sets.filter(set => set.completed_at) ?? [];
    expect(done.map(set => set.actual_weight_kg)).toEqual(done.map(() => 62.5));
  });

  test('a set that was added keeps its repetitions', () => {
    const entry = sampleEntry('b', '', { sets: [sampleSet('1', { actual_reps: 7 })] });
    const result = replaceExercise(sampleWorkout([entry]), 'b', press, null);
    expect(result?.workout.exercises[0]?.sets).toMatchObject([
      { actual_reps: 7, actual_weight_kg: null },
    ]);
  });

  test('a group number left alone joins nothing', () => {
    expect(replace('xo', [null, 8]).shape).toEqual(['a1', 'b1', 'new1', 'c1']);
  });

  test('open working sets take the last time, the last of them for the rest', () => {
    const { result } = replace('xwooo');
    const next = result?.workout.exercises[2];
    expect(next?.sets.map(set => set.actual_weight_kg)).toEqual([null, 50, 55, 55]);
    expect(next?.replaces).toBe('b-exercise');
    const original = sampleExercise('b-exercise');
    const back = result && replaceExercise(result.workout, result.undo.newId, original, null);
    expect(back?.workout.exercises[2]).not.toHaveProperty('replaces');
  });

  test('nothing is left to replace when all is done', () => {
    expect(replace('xx').result).toBeNull();
  });
});
