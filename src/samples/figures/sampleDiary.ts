/*
 * Builds the fixed data behind the figure samples: a catalogue, maxima, a swap model, weeks and
 * templates. Short rows are expanded into catalogue records, and the map by id and the swap
 * options are derived from those, so a change to a row reaches them too. Templates refer to
 * exercises by slug and the maxima by id, which are the same string here.
 */
import { equipmentText } from '@/foundation/language/exerciseWords';
import { NBSP } from '@/foundation/language/russian';
import type { WorkoutTemplate } from '@/records/templateTypes';
import type { CatalogExercise } from '@/records/workoutRecords';
import type { StreakWeek } from '@/training-data/weekStreak';
import { swapDifference } from '@/training-data/workout/exerciseSwap';
import type { SwapModel } from '@/workout-ui/sheets/swapModel';

/**
 * All five columns are strings, so the compiler notices a missing one but not two that are
 * swapped.
 */
type Row = [id: string, name: string, primary: string, secondary: string, equipment: string];

const ROWS: readonly Row[] = [
  ['bench', 'Жим штанги лёжа', 'chest', 'triceps,front_delts', 'barbell'],
  ['press', 'Жим гантелей на наклонной скамье', 'chest', 'front_delts,triceps', 'dumbbell'],
  ['chest_machine', 'Жим от груди в тренажёре', 'chest', 'triceps', 'machine'],
  ['row', 'Тяга штанги в наклоне', 'upper_back', 'lats,biceps,lower_back', 'barbell'],
  ['squat', 'Приседания со штангой', 'quads', 'glutes,hamstrings,lower_back', 'barbell'],
  ['raise', 'Разведение гантелей в стороны', 'side_delts', 'traps', 'dumbbell'],
  ['pushdown', 'Разгибание рук на верхнем блоке', 'triceps', '', 'cable'],
  ['burpee', 'Бёрпи', 'full_body', '', 'bodyweight'],
  ['bike', 'Велотренажёр', 'cardio', '', 'machine'],
];

/**
 * Splits the secondary muscles at commas: 'triceps,front_delts' becomes ['triceps',
 * 'front_delts']. The test before it matters, because splitting an empty string gives a list with
 * one empty item and not an empty list.
 */
export const CATALOG: readonly CatalogExercise[] = ROWS.map(
  ([id, name, primary_muscle, secondary, equipment]) => ({
    id,
    slug: id,
    name,
    kind: primary_muscle === 'cardio' ? 'distance_time' : 'weight_reps',
    primary_muscle,
    secondary_muscles: secondary ? secondary.split(',') : [],
    equipment,
    mechanics: 'compound',
  }),
);
export const CATALOG_BY_ID: ReadonlyMap<string, CatalogExercise> = new Map(
  CATALOG.map(exercise => [exercise.id, exercise]),
);
/**
 * Each template has one exercise with a maximum, bench in the first and squat in the second, and
 * the others have none.
 */
export const ONE_RMS: Readonly<Record<string, number>> = { bench: 101.2, squat: 140 };

/**
 * Matched to the swap options by index: 'press' gets a last result and its day, 'chest_machine'
 * gets null for both. The no-break spaces keep a number and its word on one line.
 */
const LAST: readonly (readonly [last: string | null, when: string | null])[] = [
  [`24${NBSP}×${NBSP}10`, `5${NBSP}мая`],
  [null, null],
];

/**
 * The slice takes 'press' and 'chest_machine' and leaves out 'bench' at index 0, the exercise
 * being replaced. The texts name that exercise by hand, so reordering ROWS would make them
 * disagree with the options.
 */
export const SWAP: SwapModel = {
  sub: 'Жим штанги лёжа · грудь',
  muscle: 'грудь',
  filter: 'Грудь',
  kept: `2${NBSP}подхода записаны и останутся в «Жим штанги лёжа». Замена — на оставшиеся${NBSP}2.`,
  options: CATALOG.slice(1, 3).map((exercise, index) => ({
    exercise,
    equipment: equipmentText(exercise),
    difference: swapDifference(CATALOG[0] ?? exercise, exercise),
    last: LAST[index]?.[0] ?? null,
    when: LAST[index]?.[1] ?? null,
  })),
};

/**
 * Requires done and leaves the other fields optional, so a row below states just what sets its
 * week apart.
 */
type Marked = Pick<StreakWeek, 'done'> & Partial<StreakWeek>;

/** Every state in which a week can be, with the word for it. */
export const WEEKS: readonly (readonly [string, Marked, goal: number])[] = [
  ['сделано', { done: 3, counted: true }, 3],
  ['сверх', { done: 5, counted: true }, 3],
  ['идёт', { done: 1, inProgress: true }, 4],
  ['мимо', { done: 1 }, 3],
  ['срыв', { done: 0, broke: 6 }, 3],
  ['лёд', { done: 1, frozen: true }, 3],
  ['одна', { done: 1, counted: true }, 1],
  ['семь', { done: 4, inProgress: true }, 7],
];

/**
 * Between them the two cover a shared group, a timed exercise with null intensity, a null goal, an
 * assigned owner and a name too long for its line. Each slug has to exist in ROWS to be found in
 * the catalogue.
 */
export const TEMPLATES: readonly WorkoutTemplate[] = [
  {
    id: 'push',
    name: 'Грудь и трицепс',
    focus: 'грудь, плечи, трицепс',
    goal: 'mass',
    program: null,
    split: 'push',
    level: 'mid',
    exercises: [
      { slug: 'bench', intensity: 'medium', sets: 4 },
      { slug: 'press', intensity: 'medium', sets: 3 },
      { slug: 'raise', intensity: 'light', group: 'A' },
      { slug: 'pushdown', intensity: 'medium', group: 'A' },
      { slug: 'bike', intensity: null, duration_s: 600, sets: 1 },
    ],
  },
  {
    id: 'coach',
    name: 'Ноги и спина с очень длинным названием, которое не помещается в строку',
    focus: 'ноги, спина',
    goal: null,
    program: null,
    split: 'lower',
    level: 'new',
    owner: 'assigned',
    assignedByName: 'Марина Орлова',
    exercises: [
      { slug: 'squat', intensity: 'heavy', sets: 5 },
      { slug: 'row', intensity: 'medium', sets: 4 },
    ],
  },
];
