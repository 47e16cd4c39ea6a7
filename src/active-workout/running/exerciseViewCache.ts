import type { Catalog } from '@/records/workoutRecords';
import type { ExerciseView, KnownMaxima, LocalWorkout } from '@/records/workoutTypes';
import { exerciseView } from '@/training-data/workout/exerciseView';
import { recordBarsOf } from '@/training-data/workout/knownMaxima';

interface Known {
  workout: LocalWorkout;
  catalogById: Catalog;
  maxima: KnownMaxima;
  /** The set that is due. */
  activeSetId: string | null;
}

/** Views of a workout's exercises. One whose exercise has not changed stays the same object, and its card is not drawn again. */
export function createExerciseViewCache() {
  let made = new Map<string, { inputs: readonly unknown[]; view: ExerciseView }>();

  return ({ workout, catalogById, maxima, activeSetId }: Known): ExerciseView[] => {
    const next: typeof made = new Map();
    const bars = recordBarsOf(workout, catalogById, maxima);
    const views = workout.exercises.map((entry, index) => {
      const exercise = catalogById.get(entry.exercise_id);
      const oneRm = maxima.oneRms[entry.exercise_id] ?? null;
      const bar = bars[index] ?? null;
      const due = entry.sets.some(set => set.id === activeSetId) ? activeSetId : null;
      const inputs = [entry, exercise, oneRm, bar, due];
      const before = made.get(entry.id);
      const view =
        before && inputs.every((input, at) => input === before.inputs[at])
          ? before.view
          : exerciseView(entry, exercise, oneRm, due, null, bar);
      next.set(entry.id, { inputs, view });
      return view;
    });
    made = next;
    return views;
  };
}
