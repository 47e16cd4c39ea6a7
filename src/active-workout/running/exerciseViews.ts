import type { ExerciseView, LocalWorkout, WorkoutStore } from '@/records/workoutTypes';
import { exerciseView } from '@/training-data/workout/exerciseView';

interface Known extends Pick<WorkoutStore, 'catalogById' | 'oneRms' | 'recordBars'> {
  workout: LocalWorkout;
  /** The set that is due. */
  activeSetId: string | null;
}

/** Views of a workout's exercises. One whose exercise has not changed stays the same object, and its card is not drawn again. */
export function createExerciseViews() {
  let made = new Map<string, { inputs: readonly unknown[]; view: ExerciseView }>();

  return ({ workout, catalogById, oneRms, recordBars, activeSetId }: Known): ExerciseView[] => {
    const next: typeof made = new Map();
    const views = workout.exercises.map(entry => {
      const exercise = catalogById.get(entry.exercise_id);
      const oneRm = oneRms[entry.exercise_id] ?? null;
      const recordBar = recordBars[entry.exercise_id] ?? null;
      const due = entry.sets.some(set => set.id === activeSetId) ? activeSetId : null;
      const inputs = [entry, exercise, oneRm, recordBar, due];
      const before = made.get(entry.id);
      const view =
        before && inputs.every((input, index) => input === before.inputs[index])
          ? before.view
          : exerciseView(entry, exercise, oneRm, due, recordBar);
      next.set(entry.id, { inputs, view });
      return view;
    });
    made = next;
    return views;
  };
}
