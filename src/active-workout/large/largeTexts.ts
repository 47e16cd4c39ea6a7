import { NBSP, spaced, TIMES } from '@/foundation/language/russian';
import { formatDistance, formatWeight, weightText } from '@/foundation/language/units';
import type { SetRecord } from '@/records/workoutRecords';
import type { ExerciseView, SetView } from '@/records/workoutTypes';
import { formatClock } from '@/training-data/trainingMath';
import { isWarmup } from '@/training-data/workout/localWorkout';

type Amount = number | null | undefined;

/** "82,5 кг × 8", "× 12", "25:30 · 4,2 км"; empty without a value. */
export function largeSetText(view: ExerciseView, set: SetRecord): string {
  const { actual_weight_kg: weight, actual_reps: reps } = set;
  switch (view.exercise?.kind) {
    case 'time':
    case 'distance_time':
      return wayText(set.actual_duration_s, set.actual_distance_m);
    case 'bodyweight_reps':
      return reps == null ? '' : `×${NBSP}${reps}`;
    default:
      if (weight == null && reps == null) return '';
      return (weight == null ? '—' : weightText(weight)) + TIMES + (reps ?? '—');
  }
}

function wayText(seconds: Amount, meters: Amount): string {
  return [seconds && formatClock(seconds), meters && formatDistance(meters)]
    .filter(Boolean)
    .join(' · ');
}

/** What was done at this place the last time. */
export function previousLine({ previous }: SetView, view: ExerciseView): string | null {
  if (!previous) return null;
  const { weight_kg: weight, reps } = previous;
  switch (view.exercise?.kind) {
    case 'time':
    case 'distance_time':
      return wayText(previous.duration_s, previous.distance_m) || null;
    case 'bodyweight_reps':
      return reps == null ? null : `×${NBSP}${reps}`;
    default:
      if (weight == null && reps == null) return null;
      return formatWeight(weight) + TIMES + (reps ?? '—');
  }
}

/** "Подход 2: 80 кг × 8, выполнен" */
export function setRowLabel(view: ExerciseView, row: SetView): string {
  const name = isWarmup(row.set) ? 'Разминочный подход' : `Подход ${row.workingNumber}`;
  const value = spaced(largeSetText(view, row.set));
  const state = row.done ? 'выполнен' : row.active ? 'текущий' : 'ещё не выполнен';
  return `${name}${value && `: ${value}`}, ${state}`;
}
