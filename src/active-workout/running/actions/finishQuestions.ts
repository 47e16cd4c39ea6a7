import { setsOf } from '@/active-workout/load/loadRows';
import type { SetRef } from '@/active-workout/running/actions/runningTypes';
import { NBSP, setsWord, typo } from '@/foundation/language/russian';
import type { CatalogExercise } from '@/records/workoutRecords';
import type { LocalWorkout } from '@/records/workoutTypes';
import {
  canLog,
  isWarmup,
  startedFromPlan,
  workingSetCount,
} from '@/training-data/workout/localWorkout';
import { workoutTotals } from '@/training-data/workout/workoutTotals';

export interface Question {
  title: string;
  message: string;
  action: string;
  /** What the action does with the workout. */
  does: 'finish' | 'discard';
}

/** Working sets whose numbers are typed but which nobody has ticked. */
export function untickedWithNumbers(
  workout: LocalWorkout,
  kindOf: (exerciseId: string) => string | undefined,
): SetRef[] {
  return workout.exercises.flatMap(entry =>
    entry.sets
      .filter(set => !set.completed_at && !isWarmup(set) && canLog(set, kindOf(entry.exercise_id)))
      .map(set => ({ exerciseId: entry.id, setId: set.id })),
  );
}

export function untickedQuestion(count: number) {
  const sets = count + NBSP + setsWord(count);
  return {
    title: typo(`${sets} с числами без галочки`),
    body: `Без галочки ${count === 1 ? 'он не попадёт' : 'они не попадут'} в\u00A0историю.`,
    tick: 'Засчитать',
    asIs: 'Завершить без них',
  };
}

export function finishQuestion(
  workout: LocalWorkout,
  catalogById: ReadonlyMap<string, CatalogExercise>,
): Question {
  const { sets, logged } = workoutTotals(workout, catalogById);
  if (logged === 0) {
    const planned = startedFromPlan(workout);
    return {
      title: 'Ни одного подхода',
      message: planned
        ? typo('Тренировка без подходов не сохранится. План останется как был.')
        : 'Тренировка без подходов не сохранится. Удалить её?',
      action: planned ? 'Сбросить' : 'Удалить',
      does: 'discard',
    };
  }
  const planned = workout.exercises.reduce((sum, entry) => sum + workingSetCount(entry), 0);
  return {
    title: 'Завершить тренировку?',
    message:
      sets < planned
        ? `Записано ${setsOf(sets, planned)}. Остальные сохранятся как невыполненные.`
        : `Сохранится ${sets}${NBSP}${setsWord(sets)}.`,
    action: 'Завершить',
    does: 'finish',
  };
}

export function cancelQuestion(workout: LocalWorkout): Question {
  const planned = startedFromPlan(workout);
  return {
    title: 'Отменить тренировку?',
    message: planned
      ? typo('Записанные подходы сбросятся, план останется как был.')
      : 'Все подходы этой тренировки будут удалены.',
    action: planned ? 'Сбросить' : 'Удалить',
    does: 'discard',
  };
}
