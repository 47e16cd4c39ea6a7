import { isCardio, usesWeight } from '@/foundation/language/exerciseWords';
import { NBSP } from '@/foundation/language/russian';
import { formatDistance, formatWeight, massText } from '@/foundation/language/units';
import type {
  ExerciseKind,
  IntensityLevel,
  PreviousSet,
  SetRecord,
  WorkoutDetail,
} from '@/records/workoutRecords';
import { formatClock } from '@/training-data/trainingMath';

export type LastTimeSet = Pick<
  PreviousSet,
  'weight_kg' | 'reps' | 'duration_s' | 'distance_m' | 'warmup'
>;

/** What an exercise was last done with. */
export interface LastTime {
  sets: LastTimeSet[];
  intensity: IntensityLevel | null;
}

type Maybe<T> = T | null | undefined;

export const doneValues = (set: SetRecord): LastTimeSet => ({
  weight_kg: set.actual_weight_kg ?? null,
  reps: set.actual_reps ?? null,
  duration_s: set.actual_duration_s ?? null,
  distance_m: set.actual_distance_m ?? null,
  ...(set.set_type === 'warmup' && { warmup: true }),
});

/** What can be carried over into new sets. */
export const withoutWarmups = <Done extends LastTimeSet>(
  sets: readonly Done[] | null | undefined,
): Done[] => sets?.filter(set => !set.warmup) ?? [];

/** The values of a done set that are shown when the exercise is done again. */
export const asPreviousSet = (set: SetRecord): PreviousSet => ({
  ...doneValues(set),
  position: set.position,
  level: set.actual_level ?? null,
});

/** Pass whole workouts newest first; warm-ups count as sets of the last time. */
export function lastTimes(details: readonly WorkoutDetail[]): Map<string, LastTime> {
  const found = new Map<string, LastTime>();
  for (const entry of details.flatMap(detail => detail.exercises ?? [])) {
    if (found.has(entry.exercise_id)) continue;
    const done = (entry.sets ?? []).filter(set => set.completed_at);
    if (done.length === 0) continue;
    found.set(entry.exercise_id, {
      sets: done.map(doneValues),
      intensity: entry.intensity_level ?? null,
    });
  }
  return found;
}

export function topSet(
  sets: readonly LastTimeSet[],
  kind: Maybe<ExerciseKind>,
): LastTimeSet | null {
  const score = (set: LastTimeSet) => {
    if (isCardio(kind)) return (set.distance_m ?? 0) * 1000 + (set.duration_s ?? 0);
    if (usesWeight(kind)) return (set.weight_kg ?? 0) * 1000 + (set.reps ?? 0);
    return set.reps ?? 0;
  };
  return [...sets].sort((a, b) => score(b) - score(a))[0] ?? null;
}

function lastSetText(set: LastTimeSet, kind: Maybe<ExerciseKind>): string {
  if (isCardio(kind)) {
    const time = set.duration_s ? formatClock(set.duration_s) : '';
    const distance = set.distance_m ? formatDistance(set.distance_m) : '';
    return [time, distance].filter(Boolean).join(' · ') || '—';
  }
  const reps = `×${NBSP}${set.reps ?? '—'}`;
  return usesWeight(kind) ? `${formatWeight(set.weight_kg)}${NBSP}${reps}` : reps;
}

/** `isWhole`: without a last time the whole history is known to have none. */
export function lastHint(
  kind: Maybe<ExerciseKind>,
  last: Maybe<Pick<LastTime, 'sets'>>,
  oneRm: Maybe<number>,
  isWhole = true,
): string {
  const top = last ? topSet(last.sets, kind) : null;
  const before = top ? `прошлый раз ${lastSetText(top, kind)}` : isWhole && 'ещё не делали';
  const maximum =
    oneRm && kind === 'weight_reps' && `1ПМ${NBSP}≈${NBSP}${massText(oneRm, undefined, 0)}`;
  return [before, maximum].filter(Boolean).join(' · ');
}
