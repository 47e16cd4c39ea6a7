import { shortDay, workoutDayKey } from '@/foundation/language/days';
import { isCardio, usesWeight } from '@/foundation/language/exerciseWords';
import { exercisesWord, typo, withUnit, TIMES_SIGN } from '@/foundation/language/russian';
import { formatDistance, formatWeight, weightText } from '@/foundation/language/units';
import { sumOf } from '@/foundation/sumOf';
import type {
  CatalogExercise,
  ExerciseKind,
  SetRecord,
  WorkoutDetail,
  WorkoutExerciseRecord,
  WorkoutListItem,
} from '@/records/workoutRecords';
import { doneValues, type LastTime, type LastTimeSet, topSet } from '@/training-data/lastTimes';
import { estimateMinutes } from '@/training-data/planEntries';
import { sortedByPosition } from '@/training-data/sortedByPosition';
import { fromServer } from '@/training-data/workout/serverWorkout';

export type NextKind = 'today' | 'later' | 'repeat';

type Catalog = ReadonlyMap<string, CatalogExercise>;

const wanted = (set: SetRecord): LastTimeSet => ({
  weight_kg: set.target_weight_kg ?? set.actual_weight_kg ?? null,
  reps: set.target_reps_max ?? set.target_reps_min ?? set.actual_reps ?? null,
  duration_s: set.target_duration_s ?? set.actual_duration_s ?? null,
  distance_m: set.target_distance_m ?? set.actual_distance_m ?? null,
});

const workingSets = ({ sets }: Pick<WorkoutExerciseRecord, 'sets'>, onlyDone: boolean) =>
  (sets ?? []).filter(set => set.set_type !== 'warmup' && (!onlyDone || set.completed_at));

function cardioText(sets: readonly LastTimeSet[]): string {
  const seconds = sumOf(sets.map(set => set.duration_s));
  const metres = sumOf(sets.map(set => set.distance_m));
  const parts = [
    seconds > 0 &&
      (seconds < 60
        ? withUnit(Math.round(seconds), 'с')
        : withUnit(Math.round(seconds / 60), 'мин')),
    metres > 0 && formatDistance(metres),
  ];
  return parts.filter(Boolean).join(' · ') || '—';
}

/** What an exercise of the workout asks for; of a workout to repeat, what was done. */
export function setsText(
  entry: WorkoutExerciseRecord,
  kind: ExerciseKind,
  repeat: boolean,
): string {
  const sets = workingSets(entry, repeat).map(repeat ? doneValues : wanted);
  if (isCardio(kind)) return cardioText(sets);
  const top = topSet(sets, kind);
  const count = sets.length || entry.planned_sets;
  const reps = top?.reps ?? entry.target_reps_max ?? entry.target_reps_min;
  const weight = usesWeight(kind) && top?.weight_kg;
  const parts = [count, reps, weight && weightText(weight)];
  return parts.filter(Boolean).join(TIMES_SIGN) || '—';
}

export function lastText(
  source: Pick<LastTime, 'sets'> | null | undefined,
  kind: ExerciseKind,
): string {
  const top = source && topSet(source.sets, kind);
  if (!top) return 'впервые';
  const before = typo('в прошлый раз ');
  if (isCardio(kind)) return before + cardioText(source.sets);
  if (usesWeight(kind) && top.weight_kg) {
    return before + formatWeight(top.weight_kg) + TIMES_SIGN + (top.reps ?? '—');
  }
  return before + withUnit(top.reps ?? 0, 'повт.');
}

/** The last time of one exercise of the shown workout: without sets when there was none, absent when that is unknown. */
export function lastSetsOf(
  entry: WorkoutExerciseRecord,
  recent: ReadonlyMap<string, LastTime>,
  repeat: boolean,
): Pick<LastTime, 'sets'> | undefined {
  if (repeat) {
    const sets = workingSets(entry, true).map(doneValues);
    return sets.length > 0 ? { sets } : undefined;
  }
  const { previous_sets: previous } = entry;
  if (previous?.length) return { sets: previous };
  return recent.get(entry.exercise_id) ?? (previous && { sets: previous });
}

export function nextWorkoutExercises(
  detail: WorkoutDetail | undefined,
  repeat: boolean,
): WorkoutExerciseRecord[] {
  return sortedByPosition(detail?.exercises).filter(
    entry => !repeat || entry.sets?.some(set => set.completed_at),
  );
}

/** How many exercises and how long. */
export function nextWorkoutMeta(
  item: WorkoutListItem,
  detail: WorkoutDetail | undefined,
  exercises: WorkoutExerciseRecord[],
  catalog: Catalog,
): string {
  const count = detail ? exercises.length : (item.exercise_count ?? 0);
  const minutes =
    detail && estimateMinutes(fromServer({ ...detail, exercises }).exercises, catalog);
  return [count > 0 && exercisesWord(count), minutes && `~${withUnit(minutes, 'мин')}`]
    .filter(Boolean)
    .join(' · ');
}

export function nextWorkoutDay(item: WorkoutListItem, repeat: boolean): string {
  const day = repeat ? null : item.scheduled_on?.slice(0, 10);
  return shortDay(day ?? workoutDayKey(item));
}
