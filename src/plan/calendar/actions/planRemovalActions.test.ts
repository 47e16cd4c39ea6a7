import { ApiError, NetworkError } from '@/api/errors';
import { STAYS_FINISHED } from '@/engine/sync/syncErrors';
import { removePlan } from '@/plan/calendar/actions/planRemovalActions';
import type { WorkoutDetail, WorkoutListItem } from '@/records/workoutRecords';
import type { LocalWorkout } from '@/records/workoutTypes';

const detail = (status: string) => async () => ({ id: 'plan', status }) as WorkoutDetail;
const failure = (error: Error) => async () => Promise.reject(error);
const NO_ANSWER = 'Нет связи — тренировка не удалена';

test.each([
  ['still planned', 3, detail('planned'), '', true],
  ['finished on another phone', 3, detail('done'), STAYS_FINISHED, false],
  ['unknown to the server', 3, failure(new ApiError(404, 'Not found')), '', true],
  ['no connection', 3, failure(new NetworkError()), NO_ANSWER, false],
  ['the server is in trouble', 3, failure(new ApiError(500, '')), NO_ANSWER, false],
  ['saved offline and never sent', 0, failure(new NetworkError()), '', true],
])('%s', async (_, version, read, text, isDeleted) => {
  const deletePlan = jest.fn();
  const refreshHistory = jest.fn(async () => undefined);
  const store = () => ({
    active: null as LocalWorkout | null,
    history: [],
    deletePlan,
    refreshHistory,
  });
  const row = { id: 'plan', version } as WorkoutListItem;
  expect(await removePlan(row, store, read)).toBe(text);
  expect(deletePlan).toHaveBeenCalledTimes(isDeleted ? 1 : 0);
  expect(refreshHistory).toHaveBeenCalledTimes(text === STAYS_FINISHED ? 1 : 0);
});
