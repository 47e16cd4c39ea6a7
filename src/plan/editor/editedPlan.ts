import type { OwnTarget } from '@/plan/editor/exercises/targetFields';
import type { CatalogExercise, IntensityLevel } from '@/records/workoutRecords';
import type { LocalWorkout, LocalWorkoutExercise } from '@/records/workoutTypes';
import type { SetDraft } from '@/sets/setDraftStore';
import { customReps, customWeight, withActuals, withLevel } from '@/training-data/planEntries';
import { withTakenBack } from '@/training-data/workout/takenBack';
import { autoTitle } from '@/training-data/workoutTitles';

type Entry = LocalWorkoutExercise;
type Catalog = ReadonlyMap<string, CatalogExercise>;

/** What the user changes of a plan or an own set. An edit gives a new record, or the same one when it changes nothing. */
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

export const fromSetDraft = (draft: SetDraft, day: string): EditedPlan => ({
  ...emptyPlan(day),
  title: draft.title,
  exercises: draft.exercises,
  sourceTemplateId: draft.sourceTemplateId,
  coachNote: draft.coachNote,
});

export const withTitle = (plan: EditedPlan, title: string): EditedPlan =>
  title === plan.title ? plan : { ...plan, title };

export const withDay = (plan: EditedPlan, day: string): EditedPlan =>
  day === plan.day ? plan : { ...plan, day };

export const withAdded = (plan: EditedPlan, entries: readonly Entry[]): EditedPlan =>
  entries.length === 0 ? plan : { ...plan, exercises: [...plan.exercises, ...entries] };

export const without = (plan: EditedPlan, entryId: string): EditedPlan => ({
  ...plan,
  exercises: plan.exercises.filter(({ id }) => id !== entryId),
});

/** Puts a removed exercise back at its old place. */
export function withReturned(plan: EditedPlan, entry: Entry, index: number): EditedPlan {
  const exercises = [...plan.exercises];
  exercises.splice(index, 0, entry);
  return { ...plan, exercises };
}

/** The changed entry, or another one in its place. */
export function withEntry(plan: EditedPlan, entryId: string, next: Entry): EditedPlan {
  const known = plan.exercises.find(({ id }) => id === entryId);
  if (!known || known === next) return plan;
  return { ...plan, exercises: plan.exercises.map(entry => (entry === known ? next : entry)) };
}

/** Swaps the entry with its neighbour; the other exercises of its superset don't move along. */
export function withMoved(plan: EditedPlan, entryId: string, by: 1 | -1): EditedPlan {
  const from = plan.exercises.findIndex(({ id }) => id === entryId);
  const entry = plan.exercises[from];
  const neighbour = plan.exercises[from + by];
  if (!entry || !neighbour) return plan;
  const exercises = [...plan.exercises];
  exercises[from] = neighbour;
  exercises[from + by] = entry;
  return { ...plan, exercises };
}

export function withOwnTarget(plan: EditedPlan, entryId: string, target: OwnTarget): EditedPlan {
  const known = plan.own[entryId];
  if (known?.[target]) return plan;
  return { ...plan, own: { ...plan.own, [entryId]: { ...known, [target]: true } } };
}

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

export function withIntensity(
  plan: EditedPlan,
  entryId: string,
  level: IntensityLevel,
  exercise: CatalogExercise | undefined,
  oneRm: number | null,
): EditedPlan {
  const entry = plan.exercises.find(({ id }) => id === entryId);
  if (!entry) return plan;
  const kept = keptTargets(entry, plan.own[entryId], exercise, oneRm);
  return withEntry(plan, entryId, withLevel(entry, level, exercise, oneRm, kept));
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
  return held ? withTakenBack(held, workout) : workout;
}
