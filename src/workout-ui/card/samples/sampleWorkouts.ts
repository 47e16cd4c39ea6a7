import type { CatalogExercise, PreviousSet, SetRecord } from '@/records/workoutRecords';
import type { LocalWorkoutExercise, ServerExerciseInfo } from '@/records/workoutTypes';
import {
  DONE_AT,
  sampleEntry,
  sampleExercise,
  sampleWorkout,
} from '@/training-data/workout/workoutSamples';

const exercise = (id: string, name: string, fields: Partial<CatalogExercise> = {}) =>
  sampleExercise(id, 'weight_reps', { name, secondary_muscles: ['triceps'], ...fields });

const CATALOG = [
  exercise('bench', 'Жим лёжа'),
  exercise('dumbbells', 'Жим гантелей на наклонной скамье', { equipment: 'dumbbell' }),
  exercise('squat', 'Приседания', { primary_muscle: 'quads', secondary_muscles: ['glutes'] }),
  exercise('row', 'Тяга в наклоне', { primary_muscle: 'lats', secondary_muscles: ['biceps'] }),
  exercise('long', 'Разведение гантелей в наклоне сидя на скамье с упором грудью', {
    primary_muscle: 'rear_delts',
    secondary_muscles: ['upper_back'],
  }),
  exercise('pullup', 'Подтягивания', { kind: 'bodyweight_reps', primary_muscle: 'lats' }),
  exercise('plank', 'Планка', { kind: 'time', primary_muscle: 'abs', secondary_muscles: [] }),
  exercise('treadmill', 'Беговая дорожка', {
    kind: 'distance_time',
    primary_muscle: 'cardio',
    level_label: 'Наклон, %',
  }),
  exercise('curl', 'Сгибания со штангой', { primary_muscle: 'biceps', secondary_muscles: [] }),
  exercise('press', 'Французский жим', { primary_muscle: 'triceps', secondary_muscles: [] }),
];

export const sampleCatalog: ReadonlyMap<string, CatalogExercise> = new Map(
  CATALOG.map(item => [item.id, item]),
);

type Values = [weightKg: number | null, reps: number | null];

const previous = (values: Values[]): PreviousSet[] =>
  values.map(([weight_kg, reps], index) => ({
    position: index + 1,
    weight_kg,
    reps,
    duration_s: null,
    distance_m: null,
    level: null,
  }));

function server(oneRm: number | null, last: Values[]): ServerExerciseInfo {
  return {
    reference_one_rm_kg: oneRm,
    record_one_rm_kg: oneRm,
    target_percent_min: null,
    target_percent_max: null,
    target_sets_min: null,
    target_sets_max: null,
    target_reps_min: null,
    target_reps_max: null,
    rest_min_s: null,
    rest_max_s: null,
    previous_sets: previous(last),
    intensity_level: null,
  };
}

/** "x" done, "o" open, "w" a done warm-up; the last values are those of all later sets. */
function entry(
  id: string,
  exercise_id: string,
  marks: string,
  values: Partial<SetRecord>[],
  fields: Partial<LocalWorkoutExercise> = {},
): LocalWorkoutExercise {
  const { sets, ...sample } = sampleEntry(id, marks, { exercise_id, ...fields });
  return {
    ...sample,
    sets: sets.map((set, index) => ({
      ...set,
      id: `${id}-${index + 1}`,
      completed_at: marks[index] === 'o' ? null : DONE_AT,
      ...(values[index] ?? values.at(-1)),
    })),
  };
}

const kg = (actual_weight_kg: number | null, actual_reps: number | null) => ({
  actual_weight_kg,
  actual_reps,
});

const LAST: Values[] = [
  [60, 8],
  [82.5, 8],
  [82.5, 8],
  [85, 6],
];

const workout = (id: string, exercises: LocalWorkoutExercise[]) => sampleWorkout(exercises, { id });

export const runningWorkout = workout('running', [
  entry('running', 'bench', 'wxxoo', [kg(60, 8), kg(82.5, 8), kg(95, 8), kg(85, 8)], {
    intensity_level: 'medium',
    server: server(110, LAST),
  }),
  entry('fresh', 'squat', 'o', [kg(null, null)]),
  entry('planned', 'row', 'ooo', [kg(70, 10)], {
    intensity_level: 'heavy',
    intensity_source: 'auto',
    server: server(95, [
      [70, 9],
      [70, 8],
    ]),
  }),
  entry('named', 'long', 'oo', [kg(12.5, 15)], {
    note: 'Локти чуть согнуты, в верхней точке пауза в 1 с',
    replaces: 'Разведение в тренажёре «бабочка»',
  }),
  entry('done', 'pullup', 'xxx', [kg(null, 12), kg(null, 10), kg(null, 8)]),
  entry('held', 'plank', 'xo', [{ actual_duration_s: 90 }, { actual_duration_s: null }]),
  entry(
    'cardio',
    'treadmill',
    'xo',
    [
      { actual_duration_s: 1530, actual_distance_m: 4200, actual_level: 1.5 },
      { actual_duration_s: 600, actual_distance_m: 1234, actual_level: 2 },
    ],
    {
      local_previous: previous([[null, null]]).map(set => ({
        ...set,
        duration_s: 1500,
        distance_m: 4150,
      })),
    },
  ),
  entry('unknown', 'gone', 'xo', [kg(40, 12)]),
  entry('many', 'curl', 'xxxxxxxooooo', [kg(30, 12)], { server: server(50, LAST) }),
]);

const pair = (group: number) => ({ superset_group: group, superset_rest_s: 90 });

export const supersetWorkout = workout('supersets', [
  entry('a1', 'curl', 'woo', [kg(30, 12)], {
    ...pair(1),
    server: server(50, LAST),
    note: 'Каждой рукой',
  }),
  entry('a2', 'press', 'xoo', [kg(25, 12)], pair(1)),
  entry('b1', 'pullup', 'oo', [kg(null, 10)], pair(2)),
  entry('b2', 'plank', 'oo', [{ actual_duration_s: 60 }], pair(2)),
  entry('b3', 'gone', 'oo', [kg(20, 15)], pair(2)),
]);
