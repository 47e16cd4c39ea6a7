import { act, fireEvent, screen } from '@testing-library/react-native';
import { renderRouter } from 'expo-router/testing-library';
import { Text } from 'react-native';

import { PairWorkouts } from '@/body/training/PairWorkouts';
import { WorkoutContext } from '@/engine/useWorkout';
import { createStore } from '@/foundation/store/store';
import type { WorkoutListItem } from '@/records/workoutRecords';
import type { WorkoutStore } from '@/records/workoutTypes';

const workout = {
  id: 'asked',
  title: 'Ноги',
  started_at: '2026-01-05T10:00:00Z',
  volume_kg: 0,
} as WorkoutListItem;

test.each([
  ['opens when it shows that very workout', 'asked', '/workout-summary'],
  ['stays closed when it would show another', 'other', '/'],
])('the summary %s', async (_, loaded, path) => {
  const store = createStore({ lastFinished: null } as WorkoutStore);
  // Another press may have been answered later: the store then keeps what it has.
  const showFinished = async () =>
    store.set(state => ({
      ...state,
      lastFinished: { id: loaded } as WorkoutStore['lastFinished'],
    }));
  store.set(state => ({ ...state, showFinished }));
  await renderRouter(
    {
      index: () => (
        <WorkoutContext value={store}>
          <PairWorkouts workouts={[workout]} />
        </WorkoutContext>
      ),
      'workout-summary': () => <Text>Итоги</Text>,
    },
    { initialUrl: '/' },
  );
  await fireEvent.press(screen.getByRole('button', { name: 'Тренировки за эти дни' }));
  await act(async () => fireEvent.press(screen.getByRole('button', { name: /Ноги/ })));
  expect(screen).toHavePathname(path);
  const failure = screen.queryByText('Не удалось открыть тренировку');
  expect(failure !== null).toBe(path === '/');
});
