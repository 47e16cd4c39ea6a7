import { searchExercises } from '@/exercises/search/exerciseSearch';
import { buildSearchIndex } from '@/exercises/search/searchIndex';
import { exerciseSynonyms } from '@/exercises/search/searchWords';
import { equipmentLabels, muscleLabels } from '@/foundation/language/exerciseWords';
import type { CatalogExercise } from '@/records/workoutRecords';

import type { Line } from './line';
import { fastestTimes } from './shared/timing';

export const whoBenefits = 'veterans';

/** What a person sees while typing: every step is a query of its own. */
const TYPED = 'жим гантелей лёжа';
const STEPS = Array.from(TYPED, (_, at) => TYPED.slice(0, at + 1));

const ACTIONS = ['Жим', 'Тяга', 'Подъём', 'Разгибание рук', 'Сведение ног', 'Приседания', 'Выпады'];
const TOOLS = ['штанги', 'гантелей', 'с гирей', 'в тренажёре', 'на нижнем блоке', 'в Смите'];
const PLACES = [
  'лёжа',
  'сидя',
  'стоя',
  'в наклоне',
  'одной рукой',
  'на наклонной скамье',
  'с пола',
];

function catalogue(count: number): CatalogExercise[] {
  const slugs = Object.keys(exerciseSynonyms);
  const muscles = Object.keys(muscleLabels);
  const equipment = Object.keys(equipmentLabels);
  const pick = (list: readonly string[], at: number) => list[at % list.length] ?? '';
  return Array.from({ length: count }, (_, at) => {
    const place = pick(PLACES, Math.floor(at / ACTIONS.length / TOOLS.length));
    const variant = at < slugs.length ? '' : ` ${at}`;
    return {
      id: `exercise-${at}`,
      slug: slugs[at] ?? null,
      name: `${pick(ACTIONS, at)} ${pick(TOOLS, Math.floor(at / ACTIONS.length))} ${place}${variant}`,
      kind: 'weight_reps',
      primary_muscle: pick(muscles, at),
      secondary_muscles: [pick(muscles, at + 3), pick(muscles, at + 7)],
      equipment: pick(equipment, at),
    };
  });
}

const textOf = (exercise: CatalogExercise) =>
  [
    exercise.name,
    ...(exerciseSynonyms[exercise.slug ?? ''] ?? []),
    muscleLabels[exercise.primary_muscle],
    ...(exercise.secondary_muscles ?? []).map(muscle => muscleLabels[muscle]),
    equipmentLabels[exercise.equipment ?? ''],
  ]
    .join(' ')
    .toLowerCase();

/** Twice the usual figure, so that only the noise of the clock is let through. */
const LIMIT = 40;

/** Searching while somebody types, against one plain pass over the same texts at every step. */
export default async function search(): Promise<Line[]> {
  return [150, 2000].map(count => {
    const exercises = catalogue(count);
    const texts = exercises.map(textOf);
    const [plain = 0, typing = 0] = fastestTimes(
      [
        () => STEPS.map(step => texts.filter(text => text.includes(step)).length),
        () => {
          // The cache is emptied, because a person types each query for the first time.
          buildSearchIndex(exercises).cache.clear();
          return STEPS.map(step => searchExercises(exercises, step).length);
        },
      ],
      1000,
    );
    return {
      name: `Search among ${count} exercises`,
      value: typing / plain,
      unit: '× a plain pass',
      limit: LIMIT,
    };
  });
}
