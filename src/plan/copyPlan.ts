import { newId } from '@/foundation/store/newId';
import type { TemplateRecord } from '@/records/templateTypes';
import type {
  SetRecord,
  WorkoutDetail,
  WorkoutExerciseRecord,
  WorkoutStatus,
} from '@/records/workoutRecords';
import type { LocalWorkout, LocalWorkoutExercise } from '@/records/workoutTypes';
import { planSet } from '@/training-data/planEntries';
import { sortedByPosition } from '@/training-data/sortedByPosition';
import { copiedSet, createTargetPicker } from '@/training-data/workout/copiedSet';
import { normalizeSupersets } from '@/training-data/workout/supersets';
import { copyableTitle } from '@/training-data/workoutTitles';

export type CopyContent = 'exercises' | 'sets';

/** The sets to copy; of a done workout only what was done. */
export function setsForCopy(
  workout: { status: WorkoutStatus },
  sets: readonly SetRecord[] | undefined,
): SetRecord[] {
  return (sets ?? []).filter(set => workout.status !== 'done' || set.completed_at);
}

/** A new plan from any workout; the caller saves it. */
export function copyTrainingPlan(
  workout: WorkoutDetail | LocalWorkout,
  scheduled_on: string,
  mode: CopyContent,
  templates: readonly TemplateRecord[] | null = null,
): LocalWorkout {
  const withSets = mode === 'sets';
  const target = createTargetPicker(workout.status === 'done');
  const entries: readonly (WorkoutExerciseRecord | LocalWorkoutExercise)[] =
    workout.exercises ?? [];
  return normalizeSupersets({
    id: newId(),
    profile_id: workout.profile_id,
    source_template_id: workout.source_template_id ?? null,
    title: copyableTitle(workout, templates),
    status: 'planned',
    scheduled_on,
    started_at: null,
    finished_at: null,
    note: null,
    coach_note: null,
    assigned_by_user_id: null,
    revision: 1,
    syncedRevision: 0,
    exercises: sortedByPosition(entries).map((entry, position) => {
      const taken = withSets ? sortedByPosition(setsForCopy(workout, entry.sets)) : [];
      return {
        id: newId(),
        exercise_id: entry.exercise_id,
        position,
        intensity_level: (withSets && entry.intensity_level) || null,
        note: null,
        superset_group: entry.superset_group ?? null,
        superset_rest_s: entry.superset_rest_s ?? null,
        sets:
          taken.length > 0
            ? taken.map((set, index) => copiedSet(set, index + 1, target))
            : [planSet(1, {})],
      };
    }),
  });
}

/** What a coach copies in the diary of an athlete stays a coach's workout, so it keeps its title. */
export const copyForAthlete: typeof copyTrainingPlan = (workout, ...how) => ({
  ...copyTrainingPlan(workout, ...how),
  title: workout.title?.trim() || null,
});
