import { plainSpaces } from '@/foundation/language/russian';
import { weightText } from '@/foundation/language/units';
import type { SetRecord } from '@/records/workoutRecords';
import type { ExerciseView, SetView } from '@/records/workoutTypes';
import { setValueText } from '@/training-data/workout/cardTexts';
import { isWarmup } from '@/training-data/workout/localWorkout';
import { columnsFor, previousText } from '@/workout-ui/set/setColumns';

/** As on the cards, but with the unit: "82,5 кг × 8". */
export function largeSetText(view: ExerciseView, set: SetRecord): string {
  return setValueText(view, set, kg => weightText(kg));
}

/** What was done at this place the last time. */
export function previousLine(row: SetView, view: ExerciseView): string | null {
  const text = previousText(row, columnsFor(view));
  return text === '—' ? null : text.replace('\n', ' · ');
}

/** "Подход 2: 80 кг × 8, выполнен" */
export function setRowLabel(view: ExerciseView, row: SetView): string {
  const name = isWarmup(row.set) ? 'Разминочный подход' : `Подход ${row.workingNumber}`;
  const value = plainSpaces(largeSetText(view, row.set));
  const state = row.done ? 'выполнен' : row.active ? 'текущий' : 'ещё не выполнен';
  return `${name}${value && `: ${value}`}, ${state}`;
}
