import type { CatalogExercise } from '@/records/workoutRecords';

/** An own exercise of another diary: the set that names it has brought it along. */
export const isForeign = (exercise: CatalogExercise | null | undefined): boolean =>
  exercise?.is_custom === true && exercise.is_own === false;
