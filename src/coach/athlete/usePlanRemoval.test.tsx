import { act } from '@testing-library/react-native';
import { renderRouter } from 'expo-router/testing-library';

import { usePlanRemoval } from '@/coach/athlete/usePlanRemoval';
import { WorkoutContext } from '@/engine/useWorkout';
import { createStore } from '@/foundation/store/store';
import type { ToastRequest } from '@/foundation/toast/toastSlot';
import type { WorkoutStore } from '@/records/workoutTypes';

test('a removed plan is hidden only until it is deleted, because the server may keep it', async () => {
  const deletePlan = jest.fn();
  const store = createStore({ deletePlan } as Partial<WorkoutStore> as WorkoutStore);
  const toast = { show: jest.fn<void, [ToastRequest]>(), hide: jest.fn() };
  let removal: ReturnType<typeof usePlanRemoval> | undefined;
  function Plans() {
    removal = usePlanRemoval('diary', toast);
    return null;
  }
  await renderRouter({
    index: () => (
      <WorkoutContext value={store}>
        <Plans />
      </WorkoutContext>
    ),
  });
  await act(async () => removal?.remove('plan'));
  expect(removal?.hidden).toBe('plan');
  expect(deletePlan).not.toHaveBeenCalled();
  await act(async () => toast.show.mock.lastCall?.[0].onExpire?.());
  expect(deletePlan).toHaveBeenCalledWith('plan', 'diary');
  expect(removal?.hidden).toBeNull();
});
