import { dateOf } from '@/foundation/language/days';
import { equipmentText, muscleFilters, muscleLabels } from '@/foundation/language/exerciseWords';
import type { CatalogExercise, EquipmentItem, LastDone } from '@/records/workoutRecords';
import type { LocalWorkoutExercise } from '@/records/workoutTypes';
import {
  canSwap,
  keptNote,
  lastSetText,
  swapCandidates,
  swapDifference,
} from '@/training-data/workout/exerciseSwap';
import type { SwapModel } from '@/workout-ui/sheets/swapModel';

interface Offer {
  workout: { exercises: readonly LocalWorkoutExercise[] };
  catalog: readonly CatalogExercise[];
  catalogById: ReadonlyMap<string, CatalogExercise>;
  /** Null: no limit. */
  equipment: EquipmentItem[] | null;
  lastDone: (exerciseId: string) => LastDone | null | undefined;
}

export function muscleFilterOf(exercise: CatalogExercise) {
  return muscleFilters.find(({ muscles }) => muscles.includes(exercise.primary_muscle));
}

/** What could stand in the entry's place; null when nothing of it can be replaced. */
export function swapOptions(entry: LocalWorkoutExercise, offer: Offer): SwapModel | null {
  const { workout, catalog, catalogById, equipment, lastDone } = offer;
  const exercise = catalogById.get(entry.exercise_id);
  if (!exercise || !canSwap(entry)) return null;

  const present = new Set(workout.exercises.map(other => other.exercise_id));
  const candidates = swapCandidates(exercise, catalog, equipment, present, id =>
    Boolean(lastDone(id)),
  );
  const muscle = (muscleLabels[exercise.primary_muscle] ?? '').toLowerCase();
  const done = entry.sets.filter(set => set.completed_at).length;
  return {
    sub: `${exercise.name} · ${muscle}`,
    muscle,
    filter: muscleFilterOf(exercise)?.label ?? null,
    kept: keptNote(exercise.name, done, entry.sets.length - done),
    options: candidates.map(option => {
      const before = lastDone(option.id);
      const last = before ? lastSetText(option, before.sets) : null;
      return {
        exercise: option,
        equipment: equipmentText(option),
        difference: swapDifference(exercise, option),
        last,
        when: before && last ? dateOf(before.at) : null,
        isNew: before === undefined,
      };
    }),
  };
}
