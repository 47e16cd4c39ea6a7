import type { CatalogExercise } from '@/records/workoutRecords';

/** Replacement choices for one exercise. */
export interface SwapModel {
  sub: string;
  muscle: string;
  filter: string | null;
  kept: string | null;
  /** Best first. */
  options: SwapOption[];
}

export interface SwapOption {
  exercise: CatalogExercise;
  equipment: string;
  difference: string;
  last: string | null;
  when: string | null;
  /** False: it may have been done, because the history isn't known. */
  isNew?: boolean;
}

/** Where a unit stands among the workout's units; `up` and `down` say where it would land. */
export interface MovePlace {
  index: number;
  count: number;
  up: string | null;
  down: string | null;
}
