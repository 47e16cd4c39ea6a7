import { NBSP } from '@/foundation/language/russian';
import type { ExerciseView, LocalWorkout } from '@/records/workoutTypes';
import { oneRmToday } from '@/training-data/workout/cardTexts';
import { doneRounds, rounds } from '@/training-data/workout/rounds';
import { supersetOf } from '@/training-data/workout/supersets';

/** Null when the workout keeps no time. */
export function timerStartOf({ workoutTimerEnabled, started_at }: LocalWorkout): string | null {
  return workoutTimerEnabled === false ? null : started_at;
}

/** The entries that train now; none once everything planned is done. */
export function currentEntryIds(workout: LocalWorkout, currentId: string | null, allDone: boolean) {
  if (!currentId || allDone) return [];
  return supersetOf(workout, currentId)?.members.map(({ id }) => id) ?? [currentId];
}

/** What the pinned header tells of an exercise or of its superset. */
export function exerciseProgress(workout: LocalWorkout, view: ExerciseView, current: boolean) {
  const max = { ...oneRmToday(view), current };
  const superset = supersetOf(workout, view.local.id);
  if (!superset) {
    const name = view.exercise?.name ?? 'Упражнение';
    return { name, done: view.doneCount, planned: view.setCount, ...max };
  }
  return {
    name: `Суперсет${NBSP}${superset.letter}`,
    done: doneRounds(superset.members),
    planned: rounds(superset.members).length,
    rounds: true as const,
    ...max,
  };
}

/** "2 из 4" of a superset's rounds: the one that is being done. */
export function roundPlace(members: Parameters<typeof rounds>[0]): string {
  const total = rounds(members).length;
  return [Math.min(doneRounds(members) + 1, total), 'из', total].join(NBSP);
}
