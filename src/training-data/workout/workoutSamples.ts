import type { CatalogExercise, ExerciseKind, SetRecord } from '@/records/workoutRecords';
import type { LocalWorkout, LocalWorkoutExercise } from '@/records/workoutTypes';

/** Small records for tests. */
export function sampleSet(id: string, fields: Partial<SetRecord> = {}): SetRecord {
  return { id, position: 1, set_type: 'working', completed_at: null, ...fields };
}

export const DONE_AT = '2024-05-15T10:00:00.000Z';

/** The sets are told as a text: "x" done, "o" open, "w" an open warm-up. */
export function sampleEntry(
  id: string,
  sets = 'o',
  fields: Partial<LocalWorkoutExercise> = {},
): LocalWorkoutExercise {
  return {
    id,
    exercise_id: `${id}-exercise`,
    position: 0,
    intensity_level: null,
    note: null,
    superset_group: null,
    sets: sets.split('').map((mark, index) =>
      sampleSet(`${id}${index + 1}`, {
        position: index + 1,
        set_type: mark === 'w' ? 'warmup' : 'working',
        completed_at: mark === 'x' ? DONE_AT : null,
      }),
    ),
    ...fields,
  };
}

export function sampleWorkout(
  exercises: LocalWorkoutExercise[],
  fields: Partial<LocalWorkout> = {},
): LocalWorkout {
  return {
    id: 'workout',
    profile_id: 'diary',
    source_template_id: null,
    title: null,
    status: 'in_progress',
    scheduled_on: null,
    started_at: '2024-05-15T09:30:00.000Z',
    finished_at: null,
    note: null,
    coach_note: null,
    assigned_by_user_id: null,
    exercises: exercises.map((entry, position) => ({ ...entry, position })),
    revision: 1,
    syncedRevision: 0,
    ...fields,
  };
}

export function sampleExercise(
  id: string,
  kind: ExerciseKind = 'weight_reps',
  fields: Partial<CatalogExercise> = {},
): CatalogExercise {
  return {
    id,
    slug: id,
    name: id,
    kind,
    primary_muscle: 'chest',
    secondary_muscles: [],
    equipment: 'barbell',
    ...fields,
  };
}
