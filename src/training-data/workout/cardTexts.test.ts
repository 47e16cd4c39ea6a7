import type { ExerciseKind, IntensityLevel, SetRecord } from '@/records/workoutRecords';
import type { LocalWorkoutExercise } from '@/records/workoutTypes';
import {
  advanceCard,
  currentCardId,
  currentEntryId,
  isCardOpen,
  NO_CHOICES,
  selectTickedCard,
  toggleCard,
} from '@/training-data/workout/cardFlow';
import {
  cardOverline,
  collapsedSummary,
  nextExerciseId,
  oneRmToday,
  schemeText,
  setValueText,
  shownIntensity,
  workoutFigure,
  zoneFor,
  zoneTexts,
} from '@/training-data/workout/cardTexts';
import { exerciseView, withChosenIntensity } from '@/training-data/workout/exerciseView';
import { serverInfo } from '@/training-data/workout/serverWorkout';
import {
  DONE_AT,
  sampleEntry,
  sampleExercise,
  sampleSet,
  sampleWorkout,
} from '@/training-data/workout/workoutSamples';

const ordinary = (text: string | null) => text?.replaceAll('\u00A0', ' ');

describe('the current card', () => {
  const workout = sampleWorkout(['a', 'b', 'c', 'd'].map(id => sampleEntry(id, 'oo')));
  const open = (choices: typeof NO_CHOICES) =>
    workout.exercises
      .filter(entry => isCardOpen(workout, choices, entry.id))
      .map(entry => entry.id)
      .join('');

  test('follows ticks and leaves the card before open; going on folds it', () => {
    expect([currentCardId(workout, NO_CHOICES), open(NO_CHOICES)]).toEqual(['a', 'a']);
    const ticked = selectTickedCard(workout, NO_CHOICES, 'c');
    expect([currentCardId(workout, ticked), open(ticked)]).toEqual(['c', 'ac']);
    const advanced = advanceCard(workout, ticked, 'd');
    expect([currentCardId(workout, advanced), open(advanced)]).toEqual(['d', 'ad']);
    const pressed = toggleCard(workout, advanced, 'b');
    expect([currentCardId(workout, pressed), open(pressed)]).toEqual(['b', 'ab']);
    const folded = toggleCard(workout, pressed, 'b');
    expect([currentCardId(workout, folded), open(folded)]).toEqual(['b', 'a']);
    expect(open(selectTickedCard(workout, folded, 'b'))).toBe('ab');
  });

  test('is in a superset the member whose turn it is, and at the end the last entry', () => {
    const paired = sampleWorkout([
      sampleEntry('a', 'xo', { superset_group: 1 }),
      sampleEntry('b', 'oo', { superset_group: 1 }),
      sampleEntry('c', 'x'),
    ]);
    const chosen = { ...NO_CHOICES, selectedId: 'a' };
    expect([currentEntryId(paired, chosen), currentCardId(paired, chosen)]).toEqual(['b', 'a']);
    expect(
      currentEntryId(sampleWorkout([sampleEntry('a', 'x'), sampleEntry('b', 'x')]), chosen),
    ).toBe('a');
    expect(
      currentEntryId(sampleWorkout([sampleEntry('x', 'x'), sampleEntry('y', 'x')]), chosen),
    ).toBe('y');
    expect(nextExerciseId(paired, 'c')).toBe('b');
  });

  test.each([
    ['xoxo', 'b', 'd'],
    ['ooxx', 'b', 'a'],
    ['xoxx', 'b', null],
    ['xxox', null, 'c'],
  ])('after %s at %s comes %s', (marks, from, next) => {
    const entries = marks.split('').map((mark, index) => sampleEntry('abcd'.charAt(index), mark));
    expect(nextExerciseId(sampleWorkout(entries), from)).toBe(next);
  });
});

const view = (
  kind: ExerciseKind | null,
  fields: Partial<LocalWorkoutExercise> = {},
  muscles: string[] = ['triceps'],
) =>
  exerciseView(
    sampleEntry('e', 'o', fields),
    kind && sampleExercise('e', kind, { secondary_muscles: muscles }),
    100,
    null,
  );

test.each([
  ['weight_reps', { actual_weight_kg: 60, actual_reps: 10 }, '60 × 10'],
  ['weight_reps', { actual_weight_kg: 60 }, '60 × —'],
  [null, { actual_reps: 10 }, '— × 10'],
  ['weight_reps', {}, ''],
  ['bodyweight_reps', { actual_reps: 12 }, '× 12'],
  ['time', { actual_duration_s: 95 }, '1:35'],
  ['distance_time', { actual_duration_s: 95, actual_distance_m: 400 }, '1:35 · 400 м'],
] as const)('a set of kind %s with %j reads "%s"', (kind, fields, text) => {
  expect(ordinary(setValueText(view(kind), sampleSet('s', fields)))).toBe(text);
});

const asked = (min: number, max = min, fields: Partial<SetRecord> = {}) =>
  sampleSet(`${min}`, { target_reps_min: min, target_reps_max: max, ...fields });

test.each<[string, SetRecord[], Partial<LocalWorkoutExercise>, string]>([
  ['what its intensity asks for', [asked(8, 12)], {}, '3–5 × 8–12'],
  ['nothing', [sampleSet('s', { actual_reps: 6 })], {}, '3–5 × 8–12'],
  ['repetitions of its own', [asked(6), asked(6, 6, { completed_at: DONE_AT })], {}, '2 × 6'],
  [
    'others in each set',
    [asked(20, 20, { set_type: 'warmup' }), asked(8), asked(6)],
    {},
    '2 × 6–8',
  ],
])('a plan with %s', (_, sets, fields, scheme) => {
  const planned = view('weight_reps', { intensity_level: 'medium', sets, ...fields });
  expect(ordinary(schemeText(planned))).toBe(scheme);
});

test.each<[[number, number], IntensityLevel, IntensityLevel[], string]>([
  [[5, 5], 'heavy', ['light'], '3–5 × 15–20'],
  [[5, 5], 'heavy', ['light', 'heavy'], '1 × 5'],
  [[6, 10], 'medium', ['medium'], '1 × 6–10'],
  [[6, 10], 'medium', ['heavy'], '3–6 × 4–6'],
])(
  'a plan with %j repetitions, %s, asks after choosing %j for %s',
  (reps, given, chosen, scheme) => {
    const planned = sampleEntry('e', '', { intensity_level: given, sets: [asked(...reps)] });
    const entry = chosen.reduce(withChosenIntensity, planned);
    expect(ordinary(schemeText(view('weight_reps', entry)))).toBe(scheme);
  },
);

test('the lines of a card', () => {
  expect(ordinary(cardOverline(view('weight_reps', { intensity_level: 'medium' })))).toBe(
    'Грудь и трицепс · 3–5 × 8–12',
  );
  expect(ordinary(cardOverline(view('time', { intensity_level: 'medium' }, [])))).toBe(
    'Грудь · 3–5 подходов',
  );
  expect(cardOverline(view(null))).toBe('');

  const last = {
    position: 1,
    weight_kg: 57.5,
    reps: 8,
    duration_s: null,
    distance_m: null,
    level: null,
  };
  const previous_sets = [{ ...last, weight_kg: 20, warmup: true as const }, last];
  const server = serverInfo({ ...sampleEntry('e'), previous_sets });
  expect(ordinary(collapsedSummary(view('weight_reps', { server })))).toBe(
    '0 из 1 подхода · прошлый раз 57,5 × 8',
  );
  const sets = [
    sampleSet('1', { completed_at: DONE_AT, actual_weight_kg: 100, actual_reps: 3 }),
    sampleSet('2'),
  ];
  const begun = view('weight_reps', { sets });
  expect(ordinary(collapsedSummary(begun))).toBe('1 из 2 подходов · 100 × 3');
  expect(oneRmToday(begun)).toEqual({ oneRm: 110, gain: 10 });
  expect(shownIntensity(begun)).toEqual({ level: 'heavy', suggested: true, auto: false });
  expect(shownIntensity(view('time')).level).toBeNull();
  const texts = zoneTexts(zoneFor(begun, 'medium') ?? [0, 0], 100);
  expect([texts.pct, texts.kg].map(ordinary)).toEqual(['60–75% от 1ПМ', '60–75 кг']);
});

test('the figure shows what is done, and over it what is being worked', () => {
  const palette = { workoutFigureDone: 'white', done: 'green', muscleTarget: 'teal' };
  const press = view('weight_reps', {
    id: 'press',
    sets: [sampleSet('1', { completed_at: DONE_AT })],
  });
  const row = { ...press, local: { ...press.local, id: 'row' } };
  expect(workoutFigure([press, row], 'row', palette)).toEqual({
    fills: { chest: 'teal', triceps: 'teal' },
    aria: 'Сделано: грудь и\u00A0трицепс. В работе: грудь и\u00A0трицепс',
  });
  expect(workoutFigure([press], null, palette, true).fills).toEqual({
    chest: 'green',
    triceps: 'green',
  });
  expect(workoutFigure([view('weight_reps')], null, palette)).toEqual({
    fills: {},
    aria: 'Тренировка ещё не начата',
  });
});
