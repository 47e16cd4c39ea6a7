import { captionMuscles, muscleLabels } from '@/foundation/language/exerciseWords';
import { spaced } from '@/foundation/language/russian';
import type { CatalogExercise } from '@/records/workoutRecords';

type Muscles = Pick<CatalogExercise, 'primary_muscle' | 'secondary_muscles'>;

/** What a screen reader says for the muscles of an exercise. */
export function muscleSummary(exercise: Muscles): string {
  const spoken = (muscle: string) => spaced(muscleLabels[muscle] ?? '').toLowerCase();
  const [, ...others] = captionMuscles(exercise);
  const main = `Основная мышца: ${spoken(exercise.primary_muscle)}`;
  return others.length > 0 ? `${main}. Также: ${others.map(spoken).join(', ')}` : main;
}
