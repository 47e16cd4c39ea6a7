import type { PulseRow } from '@/engine/watch/pulseTrace';
import type {
  CatalogExercise,
  ExerciseKind,
  PreviousSet,
  SetRecord,
  WorkoutDetail,
  WorkoutExerciseRecord,
} from '@/records/workoutRecords';
import type { LocalWorkout } from '@/records/workoutTypes';
import { fromServer } from '@/training-data/workout/serverWorkout';

type Row = [id: string, name: string, kind: ExerciseKind, muscles: string];

const ROWS: readonly Row[] = [
  ['bench', 'Жим штанги лёжа', 'weight_reps', 'chest,triceps,front_delts'],
  ['squat', 'Приседания со штангой на плечах в широкой стойке', 'weight_reps', 'quads,glutes'],
  ['row', 'Тяга в наклоне', 'weight_reps', 'lats,biceps'],
  ['pullup', 'Подтягивания', 'bodyweight_reps', 'lats,biceps'],
  ['run', 'Беговая дорожка', 'distance_time', 'cardio'],
];

export const SAMPLE_CATALOG: ReadonlyMap<string, CatalogExercise> = new Map(
  ROWS.map(([id, name, kind, muscles]) => {
    const [primary_muscle = '', ...secondary_muscles] = muscles.split(',');
    const exercise = { id, slug: id, name, kind, primary_muscle, secondary_muscles };
    return [id, { ...exercise, equipment: null }];
  }),
);

const START = Date.parse('2026-01-05T15:30:00.000Z');
const at = (minutes: number) => new Date(START + minutes * 60_000).toISOString();

const lastTime = (weight_kg: number, reps: number): PreviousSet[] => [
  { position: 1, weight_kg, reps, duration_s: null, distance_m: null, level: null },
];

/** Sets without a minute are still open. */
function strength(
  id: string,
  sets: readonly [weightKg: number, reps: number, minute?: number][],
  fields: Partial<WorkoutExerciseRecord> = {},
): WorkoutExerciseRecord {
  return {
    id,
    exercise_id: id,
    position: 0,
    intensity_level: null,
    note: null,
    planned_sets: sets.length,
    sets: sets.map(([actual_weight_kg, actual_reps, minute], index): SetRecord => ({
      id: `${id}${index + 1}`,
      position: index + 1,
      set_type: 'working',
      completed_at: minute === undefined ? null : at(minute),
      actual_weight_kg,
      actual_reps,
    })),
    ...fields,
  };
}

const run: WorkoutExerciseRecord = {
  ...strength('run', []),
  planned_sets: 1,
  sets: [
    {
      id: 'run1',
      position: 1,
      set_type: 'working',
      completed_at: at(62),
      actual_duration_s: 1530,
      actual_distance_m: 4200,
    },
  ],
};

const workout: WorkoutDetail = {
  id: 'sample-workout',
  profile_id: 'sample-diary',
  title: null,
  status: 'done',
  scheduled_on: null,
  started_at: at(0),
  finished_at: at(66),
  updated_at: at(66),
  version: 1,
  note: null,
  coach_note: null,
  assigned_by_user_id: null,
  exercises: [
    strength(
      'bench',
      [
        [80, 8, 4],
        [82.5, 8, 7],
        [95, 6, 11],
      ],
      {
        intensity_level: 'heavy',
        record_one_rm_kg: 110,
        reference_one_rm_kg: 108,
      },
    ),
    strength(
      'squat',
      [
        [100, 8, 16],
        [100, 8, 20],
        [100, 7, 24],
        [100, 8],
      ],
      {
        intensity_level: 'medium',
        record_one_rm_kg: 140,
        previous_sets: lastTime(105, 8),
      },
    ),
    strength(
      'row',
      [
        [60, 12, 28],
        [60, 12, 31],
      ],
      {
        record_one_rm_kg: 95,
        reference_one_rm_kg: 95,
        previous_sets: lastTime(57.5, 12),
      },
    ),
    strength(
      'pullup',
      [
        [0, 12, 34],
        [0, 10, 36],
        [0, 8, 38],
      ],
      { intensity_level: 'light' },
    ),
    run,
    strength('unknown', [[20, 15, 64]]),
  ],
};

const phone: LocalWorkout = fromServer(workout);

/** Every state in which a summary can be, with the word for it. */
export const SUMMARIES = {
  Сервер: workout,
  Телефон: phone,
  Отказ: {
    ...phone,
    syncFailure: { attempts: 3, parked: true, message: 'тренировка удалена на другом устройстве' },
  },
  Кардио: { ...workout, id: 'sample-run', exercises: [run], lead: coachLead() },
  Нет: null,
} satisfies Record<string, WorkoutDetail | LocalWorkout | null>;

function coachLead() {
  return { coach: true, active: false, last_at: at(66), user_id: 'coach' };
}

/** A heart that answers to every set, with a hole in the recording. */
export const SAMPLE_PULSE: readonly PulseRow[] = pulseRows();

function pulseRows(): PulseRow[] {
  const done = (workout.exercises ?? [])
    .flatMap(entry => entry.sets ?? [])
    .flatMap(({ id, completed_at: end }) => (end ? { id, end: Date.parse(end) } : []));
  const marks = done.flatMap(({ id, end }): PulseRow[] => [
    [end - 45_000, 'load', id],
    [end, 'rest', id],
  ]);
  const beats: PulseRow[] = [];
  for (let time = START + 60_000; time < START + 66 * 60_000; time += 6000) {
    const minute = (time - START) / 60_000;
    if (minute > 40 && minute < 43) continue;
    const sinceSet = Math.min(...done.map(({ end }) => Math.abs(time - end)));
    const effort = 60 * Math.exp(-sinceSet / 50_000);
    beats.push([time, Math.round(95 + minute / 4 + effort + 3 * Math.sin(minute * 7))]);
  }
  return [...marks, ...beats].sort((a, b) => a[0] - b[0]);
}
