import { spaced } from '@/foundation/language/russian';
import { weightText } from '@/foundation/language/units';
import type { SetRecord } from '@/records/workoutRecords';
import type { ExerciseView, SetView } from '@/records/workoutTypes';
import { setValueText } from '@/training-data/workout/cardTexts';
import { isWarmup, valuesOf } from '@/training-data/workout/localWorkout';

/** As on the cards, but with the unit: "82,5 кг × 8". */
export function largeSetText(view: ExerciseView, set: SetRecord): string {
  return setValueText(view, set, kg => weightText(kg));
}

/** What was done at this place the last time. */
export function previousLine({ set, previous }: SetView, view: ExerciseView): string | null {
  return (previous && setValueText(view, { ...set, ...valuesOf(previous) })) || null;
}

/** "Подход 2: 80 кг × 8, выполнен" */
export function setRowLabel(view: ExerciseView, row: SetView): string {
  const name = isWarmup(row.set) ? 'Разминочный подход' : `Подход ${row.workingNumber}`;
  const value = spaced(largeSetText(view, row.set));
  const state = row.done ? 'выполнен' : row.active ? 'текущий' : 'ещё не выполнен';
  return `${name}${value && `: ${value}`}, ${state}`;
}
