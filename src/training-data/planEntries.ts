/*
 * Builds planned exercise entries and edits them without changing the entry passed in; the editing
 * functions return a new one. A plan starts from the sets of the last time and an intensity level,
 * which levelTargets turns into targets and planSet into sets. withActuals copies the targets into
 * the actual values, so a set that nobody touches already holds what was planned. The range
 * functions read the sets back, and withLevel, customReps and customWeight base their decisions on
 * those ranges.
 */
import { isCardio, usesWeight } from '@/foundation/language/exerciseWords';
import { NBSP } from '@/foundation/language/russian';
import { snapWeight } from '@/foundation/language/units';
import { newId } from '@/foundation/store/newId';
import type {
  Catalog,
  CatalogExercise,
  ExerciseKind,
  IntensityLevel,
  SetRecord,
} from '@/records/workoutRecords';
import type { LocalWorkoutExercise } from '@/records/workoutTypes';
import { topSet, withoutWarmups } from '@/training-data/lastTimes';
import type { LastTime } from '@/training-data/lastTimes';
import { DEFAULT_INTENSITY, guessIntensity } from '@/training-data/trainingMath';
import { copiedSet, createTargetPicker } from '@/training-data/workout/copiedSet';

interface SetTargets {
  target_weight_kg?: number | null;
  target_reps_min?: number | null;
  target_reps_max?: number | null;
  target_duration_s?: number | null;
  target_distance_m?: number | null;
}

/** Lowest and highest. */
export type NumberRange = [number, number];

type Entry = LocalWorkoutExercise;
type Maybe<T> = T | null | undefined;

/** The most sets of one exercise in a plan or a template; the server takes no more. */
export const MAX_SETS = 12;

const clamp = (value: number, lo: number, hi: number) => Math.min(hi, Math.max(lo, value));
/**
 * An exercise missing from the catalog is treated as one with weight and repetitions.
 */
const kindOf = (exercise: Maybe<CatalogExercise>): ExerciseKind => exercise?.kind ?? 'weight_reps';

/**
 * Absent targets become null, so a set has the same target fields whatever the caller passes.
 */
export function planSet(position: number, targets: SetTargets, id: string = newId()): SetRecord {
  return withActuals({
    id,
    position,
    set_type: 'working',
    target_weight_kg: targets.target_weight_kg ?? null,
    target_reps_min: targets.target_reps_min ?? null,
    target_reps_max: targets.target_reps_max ?? null,
    target_duration_s: targets.target_duration_s ?? null,
    target_distance_m: targets.target_distance_m ?? null,
    completed_at: null,
  });
}

/**
 * Overwrites the actual values, so it suits sets that are still planned. A range of repetitions is
 * filled in with its upper end: 8–12 gives 12.
 */
export function withActuals(set: SetRecord): SetRecord {
  return {
    ...set,
    actual_weight_kg: set.target_weight_kg ?? null,
    actual_reps: set.target_reps_max ?? set.target_reps_min ?? null,
    actual_duration_s: set.target_duration_s ?? null,
    actual_distance_m: set.target_distance_m ?? null,
  };
}

export function levelReps(level: IntensityLevel): NumberRange {
  const preset = DEFAULT_INTENSITY[level];
  return [preset.target_reps_min, preset.target_reps_max];
}

/** Kilograms between two neighbouring weights of the exercise. */
export function weightStep(exercise: Maybe<Pick<CatalogExercise, 'equipment'>>): number {
  return exercise?.equipment === 'dumbbell' || exercise?.equipment === 'kettlebell' ? 1 : 2.5;
}

/**
 * The level's share of the one-rep max in kilograms, for exercises of kind weight_reps only. With
 * a max of 100 kg, a level of 70–80% gives 70 to 80 kg, each end snapped to the step of the
 * equipment.
 */
export function zoneKg(
  level: IntensityLevel,
  exercise: Maybe<CatalogExercise>,
  oneRm: Maybe<number>,
): NumberRange | null {
  // A max of 0 counts as unknown too; a zone from 0 to 0 would pull each weight down to nothing.
  if (!oneRm || kindOf(exercise) !== 'weight_reps') return null;
  const { target_percent_min, target_percent_max } = DEFAULT_INTENSITY[level];
  const step = weightStep(exercise);
  const lightest = snapWeight((oneRm * target_percent_min) / 100, step);
  // A weight isn't rounded to nothing: the last one stays.
  if (lightest === 0) return null;
  return [lightest, snapWeight((oneRm * target_percent_max) / 100, step)];
}

export function zoneText(level: IntensityLevel): string {
  const { target_percent_min, target_percent_max } = DEFAULT_INTENSITY[level];
  return `${target_percent_min}–${target_percent_max}%${NBSP}1ПМ`;
}

/**
 * Without a zone the given weight passes through unchanged, or null if there is none.
 */
export function levelTargets(
  level: IntensityLevel,
  exercise: Maybe<CatalogExercise>,
  oneRm: Maybe<number>,
  weight: Maybe<number>,
) {
  const [target_reps_min, target_reps_max] = levelReps(level);
  const zone = zoneKg(level, exercise, oneRm);
  // A known weight moves to the nearest end of the zone, and without one the lightest is taken: in
  // a zone of 70–80 kg, 60 becomes 70, 90 becomes 80 and no weight becomes 70. It is snapped again
  // because a weight inside the zone may lie between two steps.
  const inZone = zone && snapWeight(clamp(weight ?? zone[0], ...zone), weightStep(exercise));
  return { target_reps_min, target_reps_max, target_weight_kg: inZone ?? weight ?? null };
}

/**
 * Only the keys present in `targets` replace anything. A key with null clears that target, while
 * an absent key leaves each set its own, so callers must omit what they don't want to change.
 */
export function withTargets(entry: Entry, targets: SetTargets): Entry {
  const sets = entry.sets.map(set => {
    // This resets the actual values to the targets, hence the old weight has to be restored from
    // `set` below.
    const changed = withActuals({ ...set, ...targets });
    // The weight of the last time stands there without a target, until another one is planned.
    const isKept = !('target_weight_kg' in targets) && changed.target_weight_kg == null;
    return isKept ? { ...changed, actual_weight_kg: set.actual_weight_kg ?? null } : changed;
  });
  return { ...entry, sets };
}

/**
 * Sets are dropped from the end and added as likenesses of the last one. The count stays within 1
 * and MAX_SETS, so asking for 0 leaves one set.
 */
export function withSetCount(entry: Entry, n: number): Entry {
  const count = clamp(n, 1, MAX_SETS);
  const sets = entry.sets.slice(0, count);
  const last = entry.sets.at(-1);
  // `sets` is already a copy made by slice, so pushing doesn't touch the caller's entry.
  while (sets.length < count) sets.push(setLike(last, sets.length + 1));
  return { ...entry, sets };
}

/**
 * An entry without sets has nothing to copy and gets a blank planned set.
 */
function setLike(last: SetRecord | undefined, position: number): SetRecord {
  if (!last) return planSet(position, {});
  // The round belongs to the set copied from, so the new set doesn't take it over.
  const { round: _round, ...copy } = copiedSet(last, position, createTargetPicker(false));
  // If the copy carries no weight, the one standing in the last set is used, so an added set
  // doesn't start empty.
  const weight = copy.actual_weight_kg ?? last.actual_weight_kg;
  return { ...copy, set_type: 'working', actual_weight_kg: weight };
}

/** `keep` names what the user chose himself and what the level therefore leaves alone. */
export function withLevel(
  entry: Entry,
  level: IntensityLevel | null,
  exercise: Maybe<CatalogExercise>,
  oneRm: Maybe<number>,
  keep: { reps?: boolean; weight?: boolean },
): Entry {
  // Removing the level leaves the sets and their targets as they are.
  if (!level) return { ...entry, intensity_level: null };
  const { target_sets_min, target_sets_max } = DEFAULT_INTENSITY[level];
  // The number of sets changes only if it lies outside the level's range: for a level of 3–5 sets,
  // 2 become 3, 6 become 5 and 4 stay.
  const sized = withSetCount(entry, clamp(entry.sets.length, target_sets_min, target_sets_max));
  // The lowest weight of the entry is the starting point, so sets with different weights end up
  // with one common weight unless `keep.weight` is set.
  const { target_weight_kg, ...reps } = levelTargets(
    level,
    exercise,
    oneRm,
    weightRange(entry)?.[0],
  );
  // A null weight is left out rather than passed on, since withTargets would take the key as an
  // order to clear the weight.
  const takesWeight = !keep.weight && usesWeight(kindOf(exercise)) && target_weight_kg !== null;
  const targets = { ...(!keep.reps && reps), ...(takesWeight && { target_weight_kg }) };
  return { ...withTargets(sized, targets), intensity_level: level };
}

/**
 * One set that differs from the level at either end is enough. Without a level, or without any
 * repetitions in the sets, there is nothing to compare and the answer is false.
 */
export function customReps(entry: Entry): boolean {
  if (!entry.intensity_level || !repsRange(entry)) return false;
  const [min, max] = levelReps(entry.intensity_level);
  return entry.sets.some(set => set.target_reps_min !== min || set.target_reps_max !== max);
}

export function customWeight(
  entry: Entry,
  exercise: Maybe<CatalogExercise>,
  oneRm: Maybe<number>,
): boolean {
  const weights = weightRange(entry);
  const zone = entry.intensity_level && zoneKg(entry.intensity_level, exercise, oneRm);
  if (!weights || !zone) return false;
  // Unequal weights count as custom even inside the zone, because a level gives all sets the same
  // weight.
  return weights[0] !== weights[1] || weights[0] < zone[0] || weights[1] > zone[1];
}

/** A new entry with the values of the last time; the caller sets its position. */
export function planExercise(
  exerciseId: string,
  exercise: Maybe<CatalogExercise>,
  last: Maybe<LastTime>,
  oneRm: Maybe<number>,
): Entry {
  const kind = kindOf(exercise);
  const done = withoutWarmups(last?.sets);
  const top = topSet(done, kind);
  const [first] = done;
  // Cardio has no level. Otherwise the level of the last time wins, then a guess from its first
  // set that wasn't a warm-up, then medium.
  const level = isCardio(kind)
    ? null
    : (last?.intensity ??
      guessIntensity(kind === 'weight_reps' ? first?.weight_kg : null, first?.reps, oneRm) ??
      'medium');
  // With no sets to repeat, the count is the level's minimum, or a single set for cardio.
  const count = done.length || (level ? DEFAULT_INTENSITY[level].target_sets_min : 1);
  const weight = usesWeight(kind) ? top?.weight_kg : null;
  const targets: SetTargets = level
    ? {
        ...levelTargets(level, exercise, oneRm, weight),
        ...(!usesWeight(kind) && { target_weight_kg: null }),
      }
    : {
        target_duration_s: top?.duration_s,
        target_distance_m: kind === 'distance_time' ? top?.distance_m : null,
      };
  return {
    id: newId(),
    exercise_id: exerciseId,
    position: 0,
    intensity_level: level,
    note: null,
    sets: Array.from({ length: clamp(count, 1, MAX_SETS) }, (_, at) => planSet(at + 1, targets)),
  };
}

/** The entry with another exercise; its place, its superset and its number of sets stay. */
export function swapInPlan(
  entry: Entry,
  exercise: CatalogExercise,
  last: Maybe<LastTime>,
  oneRm: Maybe<number>,
): Entry {
  const { kind } = exercise;
  const cardio = isCardio(kind);
  const top = topSet(withoutWarmups(last?.sets), kind);
  // A level of null stays null here, and the new exercise then takes its last weight without being
  // fitted to a zone.
  const level = cardio ? null : entry.intensity_level;
  const known = usesWeight(kind) ? (top?.weight_kg ?? null) : null;
  const weight =
    level && usesWeight(kind)
      ? levelTargets(level, exercise, oneRm, known).target_weight_kg
      : known;
  // Repetitions carry over from the old set at the same place, and so do duration and distance
  // where the new kind has them; gaps are filled from the top set of the last time. The weight
  // never carries over, as it belonged to the other exercise.
  const sets = entry.sets.map((old, at) => ({
    ...planSet(at + 1, {
      target_weight_kg: weight,
      target_reps_min: cardio ? null : old.target_reps_min,
      target_reps_max: cardio ? null : old.target_reps_max,
      target_duration_s: cardio ? (old.target_duration_s ?? top?.duration_s) : null,
      target_distance_m:
        kind === 'distance_time' ? (old.target_distance_m ?? top?.distance_m) : null,
    }),
    ...(old.round != null && { round: old.round }),
  }));
  // The fields `server` and `local_previous` describe the old exercise and must not travel along.
  // `replaces` is taken out so that it can be worked out anew.
  const { server: _server, local_previous: _previous, replaces, ...rest } = entry;
  // The first exercise is remembered through several swaps: A to B to C still replaces A, and
  // going back to A removes the mark.
  const original = replaces ?? entry.exercise_id;
  return {
    ...rest,
    id: newId(),
    exercise_id: exercise.id,
    intensity_level: level,
    note: null,
    sets,
    ...(original !== exercise.id && { replaces: original }),
  };
}

export function targetRange<Row>(
  entry: { sets: readonly Row[] },
  choose: (set: Row) => Maybe<number>,
): NumberRange | null {
  // Zero is a value and stays; only null and undefined drop out. Values of 50, null and 60 give 50
  // to 60.
  const values = entry.sets.map(choose).filter(value => value != null);
  return values.length > 0 ? [Math.min(...values), Math.max(...values)] : null;
}

type Reps = Pick<SetRecord, 'target_reps_min' | 'target_reps_max' | 'actual_reps'>;

/**
 * Sets of 8–12 and 6–10 give 6 to 12. A set with only one end counts with it for both. Since both
 * passes look at the same three fields, they are null together.
 */
export function repsRange(entry: { sets: readonly Reps[] }): NumberRange | null {
  const low = targetRange(
    entry,
    set => set.target_reps_min ?? set.target_reps_max ?? set.actual_reps,
  );
  const high = targetRange(
    entry,
    set => set.target_reps_max ?? set.target_reps_min ?? set.actual_reps,
  );
  return low && high && [low[0], high[1]];
}

/**
 * The actual weight steps in where no target is set, so a weight kept by withTargets still counts
 * for withLevel and customWeight.
 */
export const weightRange = (entry: Pick<Entry, 'sets'>) =>
  targetRange(entry, set => set.target_weight_kg ?? set.actual_weight_kg);

export const durationRange = (entry: Pick<Entry, 'sets'>) =>
  targetRange(entry, set => set.target_duration_s ?? set.actual_duration_s);

export const distanceRange = (entry: Pick<Entry, 'sets'>) =>
  targetRange(entry, set => set.target_distance_m ?? set.actual_distance_m);

/** Without `text`, numbers get a decimal point; pass it for what the user reads. */
export function formatRange(
  range: Maybe<NumberRange>,
  text: (value: number) => string = String,
): string {
  if (!range) return '—';
  return range[0] === range[1] ? text(range[0]) : `${text(range[0])}–${text(range[1])}`;
}

/**
 * Rounded to five minutes: two and a half for each set, and for cardio the planned time plus one
 * minute.
 */
export function estimateMinutes(
  entries: readonly Pick<Entry, 'exercise_id' | 'sets'>[],
  catalogById: Catalog,
): number {
  let minutes = 0;
  for (const entry of entries) {
    const exercise = catalogById.get(entry.exercise_id);
    for (const set of entry.sets) {
      // A set without any duration counts as ten minutes, which makes eleven for cardio with the
      // added minute.
      const seconds = set.target_duration_s ?? set.actual_duration_s ?? 600;
      // An exercise missing from the catalog is counted like strength work.
      minutes += exercise && isCardio(exercise.kind) ? seconds / 60 + 1 : 2.5;
    }
  }
  // Three strength sets make 7.5 minutes and are shown as 10; an empty plan still gives 5.
  return Math.max(5, Math.round(minutes / 5) * 5);
}
