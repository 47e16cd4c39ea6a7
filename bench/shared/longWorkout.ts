import { newId } from '@/foundation/store/newId';

import type { App } from '../../e2e/app';
import { builtInExercises } from '../../server/training/catalogue';
import { storeWorkout } from '../../server/training/storedWorkout';

const EXERCISES = 12;
const SETS = 4;

/** Gives the server's only diary a workout of 12 exercises, done yesterday. */
export function addLongWorkout({ server: { db } }: App): void {
  const profile_id = db.one<{ id: string }>('SELECT id FROM profiles')?.id ?? '';
  const start = Date.now() - 24 * 3_600_000;
  const at = (minutes: number) => new Date(start + minutes * 60_000).toISOString();
  const exercises = builtInExercises
    .filter(({ kind }) => kind === 'weight_reps')
    .slice(0, EXERCISES)
    .map((exercise, position) => ({
      id: newId(),
      exercise_id: exercise.id,
      position,
      intensity_level: null,
      intensity_source: null,
      note: null,
      superset_group: null,
      superset_rest_s: null,
      planned_sets: null,
      sets: Array.from({ length: SETS }, (_, set) => ({
        id: newId(),
        position: set + 1,
        set_type: 'working' as const,
        actual_weight_kg: 60,
        actual_reps: 10,
        completed_at: at(position * 5 + set),
      })),
    }));
  storeWorkout(
    db,
    { id: newId(), profile_id },
    {
      source_template_id: null,
      source_template_known: true,
      title: null,
      status: 'done',
      scheduled_on: null,
      started_at: at(0),
      finished_at: at(65),
      note: null,
      coach_note: null,
      assigned_by_user_id: null,
      lead: null,
      exercises,
    },
    undefined,
  );
}
