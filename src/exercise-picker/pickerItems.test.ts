import { equipmentChips, orderChips } from '@/exercise-picker/filters/filterChips';
import {
  buildPickerItems,
  exercisesCount,
  type PickerInput,
  type PickerItem,
} from '@/exercise-picker/pickerItems';
import { NBSP } from '@/foundation/language/russian';
import type { CatalogExercise } from '@/records/workoutRecords';

const exercise = (id: string, name: string, muscle: string, more: Partial<CatalogExercise> = {}) =>
  ({
    id,
    slug: null,
    name,
    kind: 'weight_reps',
    primary_muscle: muscle,
    secondary_muscles: [],
    equipment: 'barbell',
    ...more,
  }) satisfies CatalogExercise;

const press = exercise('press', 'Жим штанги лёжа', 'chest', { secondary_muscles: ['triceps'] });
const squat = exercise('squat', 'Приседания', 'quads', { secondary_muscles: ['glutes'] });
const curl = exercise('curl', 'Подъём гантелей', 'biceps', { equipment: 'dumbbell' });
const dip = exercise('dip', 'Брусья', 'triceps', { equipment: 'bodyweight', is_own: true });
const fly = exercise('fly', 'Разведение лёжа', 'chest', { slug: 'dumbbell_fly' });
const bentFly = exercise('bentFly', 'Разведение в наклоне', 'rear_delts', {
  slug: 'rear_delt_fly',
  secondary_muscles: ['upper_back'],
});
const old = exercise('old', 'Старое', 'chest', { is_archived: true });
const catalog = [press, squat, curl, dip];

const NOW = new Date(2026, 0, 15, 20);

const input = (more: Partial<PickerInput> = {}): PickerInput => ({
  catalog,
  catalogById: new Map([...catalog, old].map(it => [it.id, it])),
  query: '',
  muscleIds: [],
  equipment: [],
  favoriteIds: new Set(),
  favoritesOnly: false,
  usage: new Map(),
  recentIds: [],
  tired: new Set(),
  canCreate: true,
  now: NOW,
  ...more,
});

const line = (item: PickerItem): string => {
  switch (item.type) {
    case 'header':
      return [item.title, item.count].filter(Boolean).join(' · ');
    case 'layout':
      return `${item.from} → ${item.to}`;
    case 'empty':
      return item.text;
    case 'create':
      return `+ ${item.name}`;
    case 'more':
      return `[${item.label}]`;
    default:
      return item.key;
  }
};
const lines = (more: Partial<PickerInput>) => buildPickerItems(input(more)).map(line);

const one = `1${NBSP}упражнение`;
const NOTHING = 'Ничего не нашлось';

test.each<[string, Partial<PickerInput>, string[]]>([
  ['no catalogue yet', { catalog: [], query: 'жим' }, ['Каталог загружается…']],
  ['nothing done yet', { tired: new Set(['chest']) }, ['dip', 'curl', 'squat', 'press']],
  [
    'history',
    {
      recentIds: ['old', 'squat'],
      usage: new Map([
        ['press', { count: 3, lastAt: 1 }],
        ['curl', { count: 2, lastAt: 1 }],
      ]),
    },
    ['Недавние', 'recent-squat', 'Часто', 'often-press', 'Все упражнения', 'dip', 'curl'],
  ],
  ['a word', { query: ' жим ' }, [`Результаты · ${one}`, 'press']],
  ['the other layout', { query: ';bv' }, [';bv → жим', `Результаты · ${one}`, 'press']],
  [
    'filters that hide all that is found',
    { query: 'жим', muscleIds: ['legs'] },
    [NOTHING, `[Показать 1 без${NBSP}фильтров]`],
  ],
  [
    'filters that hide a part',
    { query: 'ж', equipment: ['barbell'] },
    [`Результаты · ${one}`, 'press'],
  ],
  [
    'a filter with which the search finds something else',
    { query: 'разводка', muscleIds: ['back'], catalog: [fly, bentFly] },
    [`Дополнительная мышца · ${one}`, 'bentFly', `[Ещё 1 без${NBSP}фильтров]`],
  ],
  ['an unknown word', { query: 'кенгуру' }, ['+ кенгуру', NOTHING]],
  ['one unknown word', { query: 'жим кенгуру' }, ['+ жим кенгуру', 'Похожие', 'near-press']],
  ['an unknown word among favourites', { query: 'кенгуру', favoritesOnly: true }, [NOTHING]],
  [
    'a muscle',
    { muscleIds: ['arms'] },
    [`Все · 2${NBSP}упражнения`, 'dip', 'curl', `Дополнительная мышца · ${one}`, 'press'],
  ],
  [
    'favourites',
    { favoritesOnly: true, favoriteIds: new Set(['dip']), recentIds: ['dip', 'old', 'squat'] },
    [`Избранные · ${one}`, 'dip', 'Добавить в избранное', 'suggest-squat'],
  ],
  [
    'no favourites and no history',
    { favoritesOnly: true },
    [
      'Пока нет избранных. Зажмите упражнение в списке и выберите «Добавить в избранное».',
      '[Показать все]',
    ],
  ],
  [
    'no favourite with that equipment',
    { favoritesOnly: true, favoriteIds: new Set(['dip']), equipment: ['cable'] },
    [NOTHING, '[Сбросить фильтры]'],
  ],
])('the list with %s', (_, more, expected) => {
  expect(lines(more)).toEqual(expected);
});

const rowOf = (more: Partial<PickerInput>, id: string) => {
  const row = buildPickerItems(input(more)).find(
    item => item.type === 'exercise' && item.exercise.id === id,
  );
  if (row?.type !== 'exercise') throw new Error(`No row of ${id}`);
  const marked = (parts: { text: string; strong: boolean }[] | null) =>
    parts?.map(part => (part.strong ? `*${part.text}*` : part.text)).join('');
  const { name, meta, hint } = row;
  return { name: marked(name), meta: marked(meta), hint };
};

test('a row marks what the search matched and says why it is there', () => {
  expect(rowOf({ query: 'лежа грудь' }, 'press')).toEqual({
    name: 'Жим штанги *лёжа*',
    meta: '*Грудь*, трицепс · Штанга',
    hint: null,
  });
  expect(rowOf({ query: 'трицепс' }, 'press')).toEqual({
    name: undefined,
    meta: 'Грудь*, трицепс* · Штанга',
    hint: 'трицепс — дополнительная',
  });
  const usage = new Map([['squat', { count: 1, lastAt: NOW.getTime() }]]);
  expect(rowOf({ recentIds: ['squat'], usage }, 'squat').meta).toBe(
    'Квадрицепсы, ягодицы · Штанга · сегодня',
  );
});

test('chosen chips come first, set off from the others', () => {
  const order = (selected: string[]) =>
    orderChips(equipmentChips, selected).map(chip => (chip.divider ? `| ${chip.id}` : chip.id));
  expect(order(['machine']).slice(0, 3)).toEqual(['machine', '| barbell', 'dumbbell']);
  expect(order([])).toEqual(equipmentChips.map(chip => chip.id));
  expect(order(equipmentChips.map(chip => chip.id)).join()).not.toContain('|');
});

test.each([
  [21, 'упражнение'],
  [4, 'упражнения'],
  [11, 'упражнений'],
])('%i exercises', (count, word) => {
  expect(exercisesCount(count)).toBe(`${count}${NBSP}${word}`);
});
