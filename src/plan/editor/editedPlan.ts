import type { OwnTarget } from '@/plan/editor/exercises/targetFields';
import type { CatalogExercise } from '@/records/workoutRecords';
import type { LocalWorkout, LocalWorkoutExercise } from '@/records/workoutTypes';
import { customReps, customWeight, withActuals } from '@/training-data/planEntries';
import { withEditNoted } from '@/training-data/workout/merging/notedEdits';
import { autoTitle } from '@/training-data/workoutTitles';

type Entry = LocalWorkoutExercise;
type Catalog = ReadonlyMap<string, CatalogExercise>;

/** What the user changes of a plan or an own set. Every edit gives a new record. */
export interface EditedPlan {
  title: string;
  /** Day key. */
  day: string;
  exercises: readonly Entry[];
  /** The set that a new plan comes from. */
  sourceTemplateId: string | null;
  coachNote: string | null;
  /** Targets that were set by hand, by entry id. */
  own: Readonly<Record<string, OwnTargets>>;
}

export type OwnTargets = Readonly<Partial<Record<OwnTarget, boolean>>>;

export const emptyPlan = (day: string): EditedPlan => ({
  title: '',
  day,
  exercises: [],
  sourceTemplateId: null,
  coachNote: null,
  own: {},
});

/** A plan without a day gets the given one as soon as it is saved. */
export const openedPlan = (workout: LocalWorkout, day: string): EditedPlan => ({
  ...emptyPlan(workout.scheduled_on?.slice(0, 10) ?? day),
  title: workout.title ?? '',
  exercises: workout.exercises,
  coachNote: workout.coach_note,
});

/** What a new intensity leaves alone: set by hand, or already different from what the old one asks for. */
export function keptTargets(
  entry: Entry,
  own: OwnTargets | undefined,
  exercise: CatalogExercise | undefined,
  oneRm: number | null,
) {
  return {
    reps: own?.reps ?? customReps(entry),
    weight: own?.weight ?? customWeight(entry, exercise, oneRm),
  };
}

export const savedTitle = ({ title, exercises }: EditedPlan, catalogById: Catalog): string =>
  title.trim() || autoTitle(exercises, catalogById);

interface PlanPlace {
  id: string;
  diaryId: string;
  /** The plan as it was loaded or last saved. */
  held: LocalWorkout | null;
}

/** The workout to save. What the editor doesn't show stays as it was. */
export function plannedWorkout(
  plan: EditedPlan,
  { id, diaryId, held }: PlanPlace,
  catalogById: Catalog,
): LocalWorkout {
  const workout: LocalWorkout = {
    id,
    profile_id: diaryId,
    source_template_id: held ? held.source_template_id : plan.sourceTemplateId,
    title: savedTitle(plan, catalogById),
    status: 'planned',
    scheduled_on: plan.day,
    started_at: null,
    finished_at: null,
    note: held?.note ?? null,
    coach_note: held ? held.coach_note : plan.coachNote,
    assigned_by_user_id: held?.assigned_by_user_id ?? null,
    exercises: plan.exercises.map(entry => ({ ...entry, sets: entry.sets.map(withActuals) })),
    revision: 1,
    syncedRevision: 0,
    version: held?.version ?? null,
    ...(held?.takenBack && { takenBack: held.takenBack }),
    ...(held?.untouched && { untouched: held.untouched }),
  };
  return held ? withEditNoted(held, workout) : workout;
}
