import { themePalettes } from '@/foundation/theme/palettes';
import type { TemplateItem, WorkoutTemplate } from '@/records/templateTypes';
import {
  activeProgramCard,
  buildLibrary,
  cardMeta,
  goalLibrary,
  programCards,
  restedSets,
  searchSets,
  type SetCardModel,
  setCard,
} from '@/sets/library/setLibrary';
import {
  assignedScheme,
  NO_ONE_RM_HINT,
  previewRows,
  rowDetails,
  schemeText,
} from '@/sets/preview/previewRows';
import { setCountText, setFills } from '@/sets/setFills';
import { resolveItem } from '@/training-data/library/templateResolution';
import { sampleExercise } from '@/training-data/workout/workoutSamples';

const catalog = new Map(
  [
    sampleExercise('bench', 'weight_reps', { name: 'Жим лёжа', secondary_muscles: ['triceps'] }),
    sampleExercise('squat', 'weight_reps', { name: 'Приседания', primary_muscle: 'quads' }),
    sampleExercise('pull_up', 'bodyweight_reps', {
      primary_muscle: 'lats',
      equipment: 'bodyweight',
    }),
    sampleExercise('bike', 'time', { primary_muscle: 'cardio', equipment: 'machine' }),
  ].map(exercise => [exercise.id, exercise]),
);
const line = (slug: string, fields: Partial<TemplateItem> = {}): TemplateItem => ({
  slug,
  intensity: 'medium',
  ...fields,
});
const entry = (slug: string, fields: Partial<TemplateItem> = {}) =>
  resolveItem(line(slug, fields), catalog.get(slug));
/** No-break spaces as ordinary ones. */
const plain = (text: string | null | undefined) => text?.replace(/\u00A0/g, ' ');

function card(id: string, fields: Partial<WorkoutTemplate> = {}, slug = 'bench'): SetCardModel {
  const template: WorkoutTemplate = {
    id,
    name: id,
    focus: '',
    goal: 'mass',
    program: null,
    split: 'full',
    level: 'new',
    exercises: [line(slug)],
    ...fields,
  };
  return setCard(template, catalog, { equipment: null, experience: 'mid' });
}
const ids = (cards: readonly SetCardModel[]) => cards.map(({ template }) => template.id);

test('the library: chips, what fits, and sections in the order of the goals', () => {
  const cards = [
    card('new', { goal: 'unheard_of', split: 'upper' }),
    card('tone', { goal: 'tone', split: 'lower' }),
    card('hard', { level: 'pro', split: 'upper' }),
    card('mass', { split: 'upper' }),
    card('push', { split: 'push' }),
    card('lost', { goal: null, split: 'lower' }),
  ];
  const library = buildLibrary(cards, 'upper_lower', true);
  expect(library).toMatchObject({ shown: 4, total: 5 });
  expect(ids(library.others)).toEqual(['hard']);
  expect(library.sections.map(({ key, label }) => [key, label])).toEqual([
    ['mass', 'Масса'],
    ['tone', 'Тонус и выносливость'],
    ['unheard_of', null],
  ]);
  const own = card('own', { owner: 'own' });
  expect(goalLibrary([own, ...cards], 'all', false).total).toBe(6);
});

test('sets for rested muscles differ in their split while they can', () => {
  const splits = (['push', 'push', 'pull', 'legs'] as const).map((split, at) =>
    card(`${split}${at}`, { split }),
  );
  const squats = card('squats', { split: 'full' }, 'squat');
  const tired = new Set(['quads']);
  expect(ids(restedSets([squats, ...splits], tired, true))).toEqual(['push0', 'pull2']);
  expect(ids(restedSets(splits.slice(0, 2), tired, true))).toEqual(['push0', 'push1']);
});

test.each([
  ['жим лежа', false, ['a', 'b']],
  ['Лёжа НОГИ', false, ['b']],
  ['…', true, ['b', 'a', 'c']],
])('searching for "%s"', (query, fitFirst, found) => {
  const cards = [
    card('a', { level: 'pro' }),
    card('b', { focus: 'ноги' }),
    card('c', { level: 'pro' }, 'squat'),
  ];
  expect(ids(searchSets(cards, query, fitFirst))).toEqual(found);
});

test('the active program stands first, with its next workout', () => {
  const day = (program: string, position: number) =>
    card(`${program}${position}`, {
      program: { id: program, name: program, position, note: null },
    });
  const cards = [day('a', 1), day('b', 2), day('b', 1), card('alone')];
  expect(programCards(cards, [], 'b').map(({ program }) => program.id)).toEqual(['b', 'a']);
  expect(activeProgramCard(cards, [], 'b')).toMatchObject({
    active: true,
    next: { template: { id: 'b1' } },
  });
  expect(activeProgramCard(cards, [], null)).toBeNull();
});

test.each<[string, Partial<TemplateItem>, string]>([
  ['bench', { sets: 4, reps: [8, 12] }, '4 × 8–12 · отдых 1:30'],
  ['bench', { sets: 3, reps_by_set: [12, 10, 8] }, '3 × 12/10/8 · отдых 1:30'],
  ['pull_up', { sets: 3, duration_s: 45 }, '3 × 0:45'],
  ['bike', { sets: 3, intensity: null }, '3 × —'],
  ['bike', { sets: 1, intensity: null, distance_m: 5000 }, '1 × 5 км'],
  ['unheard_of', { sets: 2, intensity: null }, '2 × —'],
])('the scheme of %s %j', (slug, fields, text) => {
  expect(plain(schemeText(entry(slug, fields)))).toBe(text);
});

test.each([
  [[40, 40, 40], '3 × 10 · 40 кг'],
  [[40, 45], '10 · 40 кг / 10 · 45 кг'],
  [[null], '1 × 10 · Без веса'],
])('what a coach has asked for: %j', (weights, text) => {
  const lines = weights.map(target_weight_kg => ({ target_reps_max: 10, target_weight_kg }));
  expect(plain(assignedScheme(lines))).toBe(text);
});

test('a preview tells the weight, where it comes from, and the supersets', () => {
  const rows = previewRows(
    [
      entry('bench', { group: 'A', sets: 4 }),
      entry('squat', { group: 'A', sets: 3 }),
      entry('pull_up', { group: 'B' }),
      entry('squat', { weight_kg: [60, 70] }),
    ],
    { bench: 100 },
    [2],
  );
  expect(rows.map(row => [plain(row.weight), plain(row.weightNote), row.fromOneRm])).toEqual([
    ['~67,5 кг', '60–75% 1ПМ', true],
    [undefined, NO_ONE_RM_HINT, false],
    [undefined, undefined, false],
    ['60–70 кг', undefined, false],
  ]);
  expect(rows.map(row => row.superset?.label)).toEqual(['А1', 'А2', undefined, undefined]);
  expect(plain(rows[0]?.superset?.title)).toBe('Суперсет А · 4 круга · отдых 1:30 после круга');
  expect(plain(rows[0]?.scheme)).toBe('4 × 8–12');
  expect(rows.map(row => row.recovering)).toEqual([false, false, true, false]);
});

test('an opened line names its muscles and its numbers', () => {
  const { muscles, chips } = rowDetails(entry('bench', { sets: 4, reps: [8, 12] }));
  expect(plain(muscles)).toBe('Грудь · помогают трицепс · Штанга');
  expect(chips.map(plain)).toEqual([
    '4 подхода',
    '8–12 повторов',
    'отдых 1:30',
    'средняя · 60–75% 1ПМ',
  ]);
});

test('a card tells how long and how much', () => {
  expect(plain(cardMeta(card('a')))).toBe('средняя · ~10 мин · 1 упражнение');
  expect(setCountText(21, 12)).toEqual(['21 упражнение', '12 подходов']);
  const { muscleTarget, figureRecovering } = themePalettes.dark;
  expect(setFills(['chest'], ['chest', 'triceps'], themePalettes.dark, ['triceps'])).toEqual({
    chest: muscleTarget,
    triceps: figureRecovering,
  });
});
