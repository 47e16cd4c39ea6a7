import { isCardio } from '@/foundation/language/exerciseWords';
import { massText } from '@/foundation/language/units';
import type {
  Catalog,
  CatalogExercise,
  IntensityLevel,
  IntensityPreset,
  PreviousSet,
} from '@/records/workoutRecords';
import type {
  ExerciseView,
  LocalWorkout,
  LocalWorkoutExercise,
  ServerExerciseInfo,
  SetView,
} from '@/records/workoutTypes';
import { estimateOf } from '@/training-data/maxima';
import {
  DEFAULT_INTENSITY,
  effectiveIntensity,
  estimateOneRm,
  guessIntensity,
  isNewRecord,
  oneRmChange,
  weightForPercent,
} from '@/training-data/trainingMath';
import { isWarmup, workingSetCount } from '@/training-data/workout/localWorkout';

type Maybe<T> = T | null | undefined;

/** What the cards show of one entry. */
export function exerciseView(
  entry: LocalWorkoutExercise,
  exercise: Maybe<CatalogExercise>,
  oneRmFallback: Maybe<number>,
  activeSetId: Maybe<string>,
  /** The best one-rep max of the exercise, until the server has told what is to beat. */
  recordFallback: Maybe<number> = null,
  /** What it must beat to hold a record, where more is known than of the entry alone. */
  bar: Maybe<number> = null,
): ExerciseView {
  const cardio = isCardio(exercise?.kind);
  const level = entry.intensity_level ?? null;
  const referenceOneRm = entry.server?.reference_one_rm_kg ?? oneRmFallback ?? null;
  const recordBarKg = bar ?? recordBar(entry.server, referenceOneRm, recordFallback);
  const suggestion = suggestIntensity(entry, exercise, referenceOneRm);
  const goalLevel = goalLevelOf(entry, cardio);
  // The server's prescription is made for one level, so it doesn't fit another.
  const prescribed =
    entry.server && (entry.server.intensity_level ?? null) === level ? entry.server : null;
  const preset = level ? DEFAULT_INTENSITY[level] : null;
  const target = (key: keyof IntensityPreset & keyof ServerExerciseInfo) =>
    prescribed?.[key] ?? preset?.[key] ?? null;
  const restPreset = DEFAULT_INTENSITY[effectiveIntensity(level, suggestion, goalLevel)];
  const ownRest = level ? prescribed : null;
  const targetOneRm =
    exercise?.kind === 'weight_reps'
      ? estimateOneRm(
          weightForPercent(referenceOneRm, target('target_percent_min')),
          target('target_reps_min'),
        )
      : null;
  const rows = setRows(entry, exercise, activeSetId, recordBarKg, targetOneRm);
  return {
    local: entry,
    ...(exercise && { exercise }),
    cardio,
    referenceOneRm,
    recordBarKg,
    level,
    auto: level !== null && entry.intensity_source === 'auto',
    suggestion,
    goalLevel,
    setsRange: range(target('target_sets_min'), target('target_sets_max')),
    repsRange: range(target('target_reps_min'), target('target_reps_max')),
    percentRange: range(target('target_percent_min'), target('target_percent_max')),
    restRange: [
      ownRest?.rest_min_s ?? restPreset.rest_min_s,
      ownRest?.rest_max_s ?? restPreset.rest_max_s,
    ],
    rows,
    doneCount: rows.filter(row => row.done && row.workingNumber !== null).length,
    setCount: workingSetCount(entry),
  };
}

function range(min: number | null, max: number | null): [number, number] | null {
  return min && max ? [min, max] : null;
}

/** The goal's level holds until the first working set is done. */
function goalLevelOf(entry: LocalWorkoutExercise, cardio: boolean): IntensityLevel | null {
  const open =
    !cardio &&
    !entry.intensity_level &&
    entry.intensity_source !== 'user' &&
    !entry.sets.some(set => set.completed_at && !isWarmup(set));
  return open ? (entry.goal?.level ?? null) : null;
}

function setRows(
  entry: LocalWorkoutExercise,
  exercise: Maybe<CatalogExercise>,
  activeSetId: Maybe<string>,
  recordBarKg: number | null,
  targetOneRm: number | null,
): SetView[] {
  const previousSets = entry.server ? entry.server.previous_sets : (entry.local_previous ?? []);
  let working = 0;
  let best: SetView | null = null;
  const rows: SetView[] = [];
  entry.sets.forEach((set, index) => {
    const warmup = isWarmup(set);
    if (!warmup) working += 1;
    const done = Boolean(set.completed_at);
    const estimate = estimateOf(set, exercise?.kind);
    const previous = previousOf(previousSets, index + 1, warmup, working);
    const before = previous && estimateOneRm(previous.weight_kg, previous.reps);
    const row: SetView = {
      set,
      index,
      workingNumber: warmup ? null : working,
      done,
      active: set.id === activeSetId,
      estimatedOneRm: estimate,
      progress: estimate && targetOneRm ? estimate / targetOneRm : null,
      isBest: false,
      isRecord: isNewRecord(estimate, recordBarKg),
      previous,
      delta: estimate && before ? oneRmChange(estimate, before) : null,
    };
    if (estimate && estimate > (best?.estimatedOneRm ?? 0)) best = row;
    rows.push(row);
  });
  return rows.map(row =>
    row === best ? { ...row, isBest: true, isRecord: row.isRecord || recordBarKg === null } : row,
  );
}

/** Where either time had warm-ups, a warm-up is compared with a warm-up and a working set with a working set. */
function previousOf(
  sets: readonly PreviousSet[],
  position: number,
  warmup: boolean,
  working: number,
): PreviousSet | null {
  if (position === working && !sets.some(last => last.warmup)) {
    return sets.find(last => last.position === position) ?? null;
  }
  const alike = sets.filter(last => Boolean(last.warmup) === warmup);
  return alike[(warmup ? position - working : working) - 1] ?? null;
}

/** The one-rep max that a set must beat to be a record. */
export function recordBar(
  server: Maybe<ServerExerciseInfo>,
  referenceOneRm: Maybe<number>,
  recordFallback: Maybe<number>,
): number | null {
  if (server) return server.record_one_rm_kg ?? server.reference_one_rm_kg ?? null;
  if (referenceOneRm == null) return recordFallback ?? null;
  return Math.max(referenceOneRm, recordFallback ?? referenceOneRm);
}

/** A guess from the done sets, for an entry without a level. */
export const suggestIntensity = (
  entry: LocalWorkoutExercise,
  exercise: Maybe<CatalogExercise>,
  oneRm: Maybe<number>,
) => (entry.intensity_level ? null : guessFromSets(entry, exercise, oneRm));

function guessFromSets(
  entry: LocalWorkoutExercise,
  exercise: Maybe<CatalogExercise>,
  oneRm: Maybe<number>,
): IntensityLevel | null {
  if (!exercise || isCardio(exercise.kind)) return null;
  const first = entry.sets.find(set => set.completed_at && !isWarmup(set));
  if (!first) return null;
  const weight = exercise.kind === 'weight_reps' ? first.actual_weight_kg : null;
  return guessIntensity(weight, first.actual_reps, oneRm);
}

/** By a person, a plan or a template; a person may also have chosen none. */
export const isIntensityGiven = ({ intensity_level, intensity_source }: LocalWorkoutExercise) =>
  intensity_source === 'user' || (intensity_source !== 'auto' && Boolean(intensity_level));

/** After a person has chosen: a plan's own repetitions go on with the level that it has given. */
export const withChosenIntensity = (
  entry: LocalWorkoutExercise,
  level: IntensityLevel | null,
): LocalWorkoutExercise =>
  level === entry.intensity_level && isIntensityGiven(entry)
    ? entry
    : { ...entry, intensity_level: level, intensity_source: 'user' };

/**
 * Writes the guessed levels into a finished workout. A level that a person, a plan or a template
 * gave stays; "recount" touches only levels that were guessed before.
 */
export function autoIntensity(
  workout: LocalWorkout,
  catalogById: Catalog,
  oneRms: Record<string, number>,
  mode: 'write' | 'recount' = 'write',
): LocalWorkout {
  let changed = false;
  const exercises = workout.exercises.map((entry): LocalWorkoutExercise => {
    const guessed = entry.intensity_source === 'auto';
    if (isIntensityGiven(entry) || (!guessed && mode === 'recount')) return entry;
    const known = entry.server?.reference_one_rm_kg;
    // A workout whose level was guessed before may itself have set the current maximum, so only the
    // server's value counts then.
    const oneRm = guessed && entry.server ? known : (known ?? oneRms[entry.exercise_id]);
    const level = guessFromSets(entry, catalogById.get(entry.exercise_id), oneRm);
    const source = level ? 'auto' : null;
    if (level === (entry.intensity_level ?? null) && source === (entry.intensity_source ?? null)) {
      return entry;
    }
    changed = true;
    return { ...entry, intensity_level: level, intensity_source: source };
  });
  return changed ? { ...workout, exercises } : workout;
}

export function oneRmResultText(view: ExerciseView): string | null {
  const best = view.rows.find(row => row.isBest);
  if (!best?.isRecord || best.estimatedOneRm === null) return null;
  return `Рекорд · 1ПМ ${massText(best.estimatedOneRm)}`;
}
