import { captionMuscles, muscleLabels } from '@/foundation/language/exerciseWords';
import type {
  Split,
  TemplateExerciseLine,
  TemplateItem,
  TemplatePayload,
  TemplateRecord,
  TemplateSetLine,
  WorkoutTemplate,
} from '@/records/templateTypes';
import type { CatalogExercise, ExperienceLevel, SetRecord } from '@/records/workoutRecords';
import type { LocalWorkoutExercise } from '@/records/workoutTypes';
import { BUILTIN_SETS } from '@/training-data/library/builtinSets';
import {
  resolveTemplate,
  supersetNumbers,
  UNKNOWN_EXERCISE,
} from '@/training-data/library/templateResolution';
import { templateExercises } from '@/training-data/library/workoutFromTemplate';
import { MAX_SETS, repsRange } from '@/training-data/planEntries';
import { isWarmup } from '@/training-data/workout/localWorkout';

/** The most lines of a template that the server takes. */
export const MAX_TEMPLATE_EXERCISES = 40;

/** How many of the exercises a template has no room for. */
export const excessExerciseCount = (exercises: readonly LocalWorkoutExercise[]): number =>
  Math.max(
    0,
    exercises.filter(({ sets }) => !sets.every(isWarmup)).length - MAX_TEMPLATE_EXERCISES,
  );

type Catalog = ReadonlyMap<string, CatalogExercise>;
type PayloadLine = TemplatePayload['exercises'][number];

const isAssigned = (record: TemplateRecord) =>
  Boolean(record.is_assigned || record.assigned_by_user_id);

export const isOwnTemplate = (record: TemplateRecord): boolean =>
  Boolean(record.is_own && !record.is_system && !isAssigned(record) && !record.program);

const hasWeight = (line: TemplateExerciseLine) =>
  Boolean(line.sets?.some(set => set.target_weight_kg != null));

export function templateFromApi(record: TemplateRecord): WorkoutTemplate {
  const { program } = record;
  const assigned = isAssigned(record);
  const issued = assigned && !program;
  return {
    id: (record.is_system && record.slug) || record.id,
    name: record.name,
    focus: record.focus ?? '',
    note: record.note ?? null,
    goal: record.goal ?? null,
    program: program
      ? {
          id: program.slug || program.id,
          name: program.name,
          position: program.position,
          note: program.note ?? null,
        }
      : null,
    split: (record.split ?? 'full') as Split,
    level: (record.level ?? 'new') as ExperienceLevel,
    ...(assigned ? { owner: 'assigned' } : record.is_own ? { owner: 'own' } : null),
    ...(issued && { assignedByName: record.assigned_by_name ?? null }),
    exercises: (record.exercises ?? []).map(line => {
      const item = exerciseFromApi(line);
      const keeps = line.sets?.length && (issued || (record.is_own && hasWeight(line)));
      return keeps ? { ...item, assignedSets: line.sets } : item;
    }),
  };
}

export function exerciseFromApi(line: TemplateExerciseLine): TemplateItem {
  const sets = line.sets ?? [];
  const first = sets[0];
  return {
    slug: line.exercise_slug || line.exercise_id,
    intensity: line.intensity_level ?? null,
    ...(sets.length > 0 && { sets: sets.length }),
    ...repsOf(sets),
    ...(first?.target_weight_kg != null && {
      weight_kg: [first.target_weight_kg, first.target_weight_max_kg ?? first.target_weight_kg],
    }),
    ...(first?.target_duration_s != null && { duration_s: first.target_duration_s }),
    ...(first?.target_distance_m != null && { distance_m: first.target_distance_m }),
    ...(line.note && { note: line.note }),
    ...(line.superset_group != null && { group: String(line.superset_group) }),
  };
}

/** One range when all sets share it, else one number for each set. */
function repsOf(sets: TemplateSetLine[]): Pick<TemplateItem, 'reps' | 'reps_by_set'> {
  const ranges = sets.map(set => repsRange({ sets: [set] }));
  const known = ranges.find(range => range !== null);
  if (!known) return {};
  const same = ranges.every(range => range?.[0] === known[0] && range[1] === known[1]);
  return same ? { reps: known } : { reps_by_set: ranges.map(range => (range ?? known)[1]) };
}

/** The built-in sets stand in until the server's list is known; an empty list is an empty library. */
export const librarySets = (records: readonly TemplateRecord[] | null): WorkoutTemplate[] =>
  records ? records.map(sameTemplate) : BUILTIN_SETS;

/** An unchanged record gives the very same template again, so that its card is not redrawn. */
function sameTemplate(record: TemplateRecord): WorkoutTemplate {
  const template = templates.get(record) ?? templateFromApi(record);
  templates.set(record, template);
  return template;
}

const templates = new WeakMap<TemplateRecord, WorkoutTemplate>();

export function payloadOf(record: TemplateRecord): TemplatePayload {
  return {
    name: record.name.trim(),
    focus: record.focus ?? null,
    exercises: (record.exercises ?? []).map(line => ({
      exercise_id: line.exercise_id,
      superset_group: line.superset_group ?? null,
      intensity_level: line.intensity_level ?? null,
      note: line.note ?? null,
      sets: (line.sets ?? []).map(set => ({
        ...('target_weight_kg' in set && { target_weight_kg: set.target_weight_kg }),
        target_reps_min: set.target_reps_min ?? null,
        target_reps_max: set.target_reps_max ?? null,
        target_duration_s: set.target_duration_s ?? null,
        target_distance_m: set.target_distance_m ?? null,
      })),
    })),
  };
}

/** The exercises for which an own template stores weights; the others get theirs from the one-rep max. */
export const exerciseIdsWithWeight = (record?: TemplateRecord | null): ReadonlySet<string> =>
  new Set(record?.exercises?.filter(hasWeight).map(line => line.exercise_id));

/** Weights and notes are kept only where the edited own template already had them. */
export function setPayloadFrom(
  name: string,
  exercises: readonly LocalWorkoutExercise[],
  catalogById: Catalog,
  source?: TemplateRecord | null,
): TemplatePayload {
  const weighted = exerciseIdsWithWeight(source);
  const keepsNotes = Boolean(source?.is_own && !isAssigned(source));
  const groups = supersetNumbers(exercises.flatMap(({ superset_group }) => superset_group ?? []));
  const lines = exercises
    .map(({ exercise_id, superset_group: group, intensity_level, note, sets }) => ({
      exercise_id,
      superset_group: (group != null && groups.get(group)) || null,
      intensity_level: intensity_level ?? null,
      note: (keepsNotes && note?.trim()) || null,
      sets: sets
        .filter(set => !isWarmup(set))
        .slice(0, MAX_SETS)
        .map(set => payloadSet(set, weighted.has(exercise_id))),
    }))
    .filter(line => line.sets.length > 0)
    .slice(0, MAX_TEMPLATE_EXERCISES);
  const focus = setFocus(lines.map(line => catalogById.get(line.exercise_id)));
  return { name: name.trim(), focus, exercises: lines };
}

function payloadSet(set: SetRecord, weighted: boolean): PayloadLine['sets'][number] {
  const reps = repsRange({ sets: [set] });
  return {
    ...(weighted && { target_weight_kg: set.target_weight_kg ?? null }),
    target_reps_min: reps && Math.min(...reps),
    target_reps_max: reps && Math.max(...reps),
    target_duration_s: set.target_duration_s ?? set.actual_duration_s ?? null,
    target_distance_m: set.target_distance_m ?? set.actual_distance_m ?? null,
  };
}

/** The main muscles in words, four at most. */
export function setFocus(
  exercises: readonly (CatalogExercise | null | undefined)[],
): string | null {
  const words = exercises.flatMap(exercise => {
    const muscle = exercise && captionMuscles(exercise)[0];
    return (muscle && muscleLabels[muscle]?.toLowerCase()) || [];
  });
  return [...new Set(words)].slice(0, 4).join(', ') || null;
}

export function payloadSummary({ exercises }: TemplatePayload) {
  const groups = exercises.flatMap(line => line.superset_group ?? []);
  return { exercises: exercises.length, supersets: new Set(groups).size };
}

/** Stands for an own template until the server has answered. */
export function shownSet(
  id: string,
  payload: TemplatePayload,
  catalogById: Catalog,
  note?: string | null,
): TemplateRecord {
  return {
    id,
    name: payload.name,
    note: note ?? null,
    focus: payload.focus ?? null,
    is_system: false,
    is_own: true,
    is_assigned: false,
    exercises: payload.exercises.map((line, position) => {
      const exercise = catalogById.get(line.exercise_id);
      return {
        exercise_id: line.exercise_id,
        exercise_slug: exercise && !exercise.is_custom ? exercise.slug : null,
        position,
        superset_group: line.superset_group ?? null,
        intensity_level: line.intensity_level ?? null,
        note: line.note ?? null,
        sets: line.sets.map((set, at) => ({ position: at, ...set })),
      };
    }),
  };
}

/** An own template as workout exercises for its editor: with the stored sets and intensity, not with guessed ones. */
export function ownSetExercises(
  record: TemplateRecord,
  bySlug: Catalog,
  oneRms: Readonly<Record<string, number>>,
): LocalWorkoutExercise[] {
  const entries = resolveTemplate(templateFromApi(record), bySlug, oneRms);
  const stored = entries.map(({ source, exercise }, at) => {
    const { exercise_id = '', sets } = record.exercises?.[at] ?? {};
    const item = { ...source, assignedSets: sets };
    return { source, item, exercise: exercise ?? unknownExercise(exercise_id) };
  });
  return templateExercises(stored, oneRms);
}

/** Takes a line through the editor whose exercise nobody knows, so that saving keeps it. */
const unknownExercise = (id: string): CatalogExercise => ({
  id,
  slug: null,
  name: UNKNOWN_EXERCISE,
  kind: 'weight_reps',
  primary_muscle: '',
  equipment: null,
});
