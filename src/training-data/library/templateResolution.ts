import { isCardio, usesReps, usesWeight } from '@/foundation/language/exerciseWords';
import { snapWeight } from '@/foundation/language/units';
import type { TemplateItem, WorkoutTemplate } from '@/records/templateTypes';
import type { Catalog, CatalogExercise, IntensityLevel } from '@/records/workoutRecords';
import { type NumberRange, weightStep } from '@/training-data/planEntries';
import { DEFAULT_INTENSITY, guessIntensity } from '@/training-data/trainingMath';

/** Stands for a line whose exercise the catalogue lacks. */
export const UNKNOWN_EXERCISE = 'Упражнение не найдено';

/** One line of a template, resolved for a user. */
export interface TemplateEntry {
  /** The line with its effective intensity. */
  item: TemplateItem;
  /** Null when the catalogue lacks it. */
  exercise: CatalogExercise | null;
  /** The line as the template gives it. */
  source: TemplateItem;
}

export interface TemplateTargets {
  sets: number;
  reps: NumberRange | null;
  durationS: number | null;
  restS: NumberRange | null;
}

type Exercise = CatalogExercise | null | undefined;
type Level = IntensityLevel | null | undefined;

/** Kilograms by exercise id. */
export type OneRms = Readonly<Record<string, number>>;

const ESTIMATE_WORK_S = 45;
const ESTIMATE_REST_S = 75;
/** Seconds between two exercises of a superset. */
const ESTIMATE_SWITCH_S = 15;
const LONG_SET_S = 300;
const LONG_SET_REST_S = 60;

/** Own exercises are found by their id, the others by their slug. */
export function catalogBySlug(
  catalog: Iterable<CatalogExercise> = [],
): Map<string, CatalogExercise> {
  const keys = new Map<string, CatalogExercise>();
  for (const exercise of catalog) {
    const key = exercise.is_custom ? exercise.id : exercise.slug;
    if (key) keys.set(key, exercise);
  }
  return keys;
}

export function resolveItem(
  item: TemplateItem,
  exercise: Exercise,
  oneRms: OneRms = {},
): TemplateEntry {
  const intensity = effectiveIntensity(item, exercise, exercise && oneRms[exercise.id]);
  const same = intensity === (item.intensity ?? null);
  return { item: same ? item : { ...item, intensity }, exercise: exercise ?? null, source: item };
}

export const resolveTemplate = (
  template: Pick<WorkoutTemplate, 'exercises'>,
  bySlug: Catalog,
  oneRms: OneRms = {},
): TemplateEntry[] =>
  template.exercises.map(item => resolveItem(item, bySlug.get(item.slug), oneRms));

/** A program gives weights instead of an intensity; what they mean depends on the user's own maximum. */
export function effectiveIntensity(
  item: TemplateItem,
  exercise: Exercise,
  oneRm: number | null | undefined,
): IntensityLevel | null {
  const stored = item.intensity ?? null;
  if (exercise && isCardio(exercise.kind)) return stored;
  const weight = programWeight(item, exercise);
  if (weight && exercise?.kind === 'weight_reps' && oneRm && oneRm > 0) {
    const byLoad = guessIntensity(weight[0], null, oneRm);
    if (byLoad) return byLoad;
  }
  if (stored || item.duration_s != null) return stored;
  const reps = item.reps_by_set?.length ? Math.min(...item.reps_by_set) : item.reps?.[0];
  return (reps && reps > 0 && guessIntensity(null, reps, null)) || null;
}

export function itemTargets(item: TemplateItem, exercise: Exercise): TemplateTargets {
  const preset = item.intensity ? DEFAULT_INTENSITY[item.intensity] : null;
  const timed = item.duration_s != null || (exercise && !usesReps(exercise.kind));
  const bySet = item.reps_by_set?.length ? item.reps_by_set : null;
  const presetReps: NumberRange | null = preset && [preset.target_reps_min, preset.target_reps_max];
  const reps: NumberRange | null = bySet
    ? [Math.min(...bySet), Math.max(...bySet)]
    : (item.reps ?? presetReps);
  return {
    sets: item.sets ?? preset?.target_sets_min ?? 3,
    reps: timed ? null : reps,
    durationS: item.duration_s ?? null,
    restS: preset && [preset.rest_min_s, preset.rest_max_s],
  };
}

/** `index` counts from 0; sets beyond the listed ones repeat the last. */
export function setReps(
  item: TemplateItem,
  targets: TemplateTargets,
  index: number,
): NumberRange | null {
  const reps = item.reps_by_set?.[Math.min(index, item.reps_by_set.length - 1)];
  return targets.reps && reps != null ? [reps, reps] : targets.reps;
}

export const programWeight = (item: TemplateItem, exercise: Exercise): NumberRange | null =>
  (exercise && usesWeight(exercise.kind) && item.weight_kg) || null;

/** The most frequent one; a tie goes to the heavier. */
export function templateIntensity(entries: readonly TemplateEntry[]): IntensityLevel | null {
  const count = (level: Level) => entries.filter(entry => entry.item.intensity === level).length;
  const [most] = (['heavy', 'medium', 'light'] as const)
    .filter(level => count(level) > 0)
    .sort((a, b) => count(b) - count(a));
  return most ?? null;
}

/** Numbers supersets from 1 in order of appearance; a group that stands alone is none. */
export function supersetNumbers<Group>(groups: readonly Group[]): Map<Group, number> {
  const shared = new Set(groups.filter((group, at) => groups.indexOf(group) !== at));
  const inOrder = [...new Set(groups)].filter(group => shared.has(group));
  return new Map(inOrder.map((group, at) => [group, at + 1]));
}

export const templateGroups = (items: readonly TemplateItem[]): Map<string, number> =>
  supersetNumbers(items.flatMap(item => item.group ?? []));

export function templateMinutes(entries: readonly TemplateEntry[]): number {
  const groups = templateGroups(entries.map(entry => entry.item));
  let seconds = 0;
  entries.forEach(({ item, exercise }, at) => {
    const { sets, durationS, restS } = itemTargets(item, exercise);
    const inSuperset = item.group != null && groups.has(item.group);
    const switches = inSuperset && entries[at + 1]?.item.group === item.group;
    const ownRest = restS ? (restS[0] + restS[1]) / 2 : ESTIMATE_REST_S;
    const rest = switches ? ESTIMATE_SWITCH_S : ownRest;
    const long = durationS != null && durationS >= LONG_SET_S;
    seconds += sets * ((durationS ?? ESTIMATE_WORK_S) + (long ? LONG_SET_REST_S : rest));
  });
  return Math.max(5, 5 * Math.round(seconds / 60 / 5));
}

/** "cardio" is named only where nothing else is trained. */
export function templateMuscles(entries: readonly TemplateEntry[]) {
  const exercises = entries.flatMap(entry => entry.exercise ?? []);
  const strength = exercises.filter(exercise => exercise.primary_muscle !== 'cardio');
  const primary = new Set(strength.map(exercise => exercise.primary_muscle));
  if (primary.size === 0 && exercises.length > 0) primary.add('cardio');
  const others = new Set(strength.flatMap(exercise => exercise.secondary_muscles ?? []));
  const secondary = [...others].filter(muscle => muscle !== 'cardio' && !primary.has(muscle));
  return { primary: [...primary], secondary };
}

/** The middle of the level's load zone, in steps of the exercise's weights. */
export function suggestedWeight(
  level: Level,
  exercise: Exercise,
  oneRm: number | null | undefined,
): number | null {
  if (!level || exercise?.kind !== 'weight_reps' || !oneRm || oneRm <= 0) return null;
  const { target_percent_min, target_percent_max } = DEFAULT_INTENSITY[level];
  const middle = (oneRm * (target_percent_min + target_percent_max)) / 200;
  const weight = snapWeight(middle, weightStep(exercise));
  return weight > 0 ? weight : null;
}

/** Indexes of the entries whose main muscle still needs rest. */
export const recoveringItems = (
  entries: readonly TemplateEntry[],
  tired: ReadonlySet<string>,
): number[] =>
  entries.flatMap(({ exercise }, at) => {
    const muscle = exercise?.primary_muscle;
    return muscle && muscle !== 'cardio' && tired.has(muscle) ? at : [];
  });
