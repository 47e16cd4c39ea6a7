import { ApiError } from '@/api/errors';
import { getWorkoutWorkoutsWorkoutIdGet } from '@/api/operations';
import { STAYS_FINISHED } from '@/engine/sync/syncErrors';
import type { WorkoutDetail, WorkoutListItem } from '@/records/workoutRecords';
import type { WorkoutStore } from '@/records/workoutTypes';

const NOT_DELETED = 'Нет связи — тренировка не удалена';

type Store = () => Pick<WorkoutStore, 'active' | 'deletePlan' | 'history' | 'refreshHistory'>;

/**
 * Deletes a plan unless another phone has finished it since the list was read. Gives a text for the
 * user when the plan stays.
 */
export async function removePlan(
  { id, version, profile_id }: WorkoutListItem,
  store: Store,
  read: (id: string) => Promise<WorkoutDetail> = getWorkoutWorkoutsWorkoutIdGet,
): Promise<string> {
  // Version 0: it has never left this phone.
  if (version > 0) {
    const isGone = (error: unknown) => error instanceof ApiError && error.status === 404;
    const found = await read(id).catch(error => (isGone(error) ? null : NOT_DELETED));
    if (typeof found === 'string') return found;
    if (found?.status === 'done') {
      await store().refreshHistory();
      return STAYS_FINISHED;
    }
  }
  // Started here while the question stood.
  if (store().active?.id !== id) store().deletePlan(id, profile_id);
  return '';
}
