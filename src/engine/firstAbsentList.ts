import type { DiaryListName, WorkoutStoreState } from '@/records/workoutTypes';

/**
 * The list that is still missing before anything can be said of the training: the history, or the
 * catalogue, which tells the muscles of its exercises.
 */
export const firstAbsentList = ({ history, catalog }: WorkoutStoreState): DiaryListName | null =>
  !history ? 'history' : !catalog ? 'catalog' : null;
