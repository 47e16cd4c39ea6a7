import { act, render, screen } from '@testing-library/react-native';
import type { ReactNode } from 'react';

import { useWorkout } from '@/engine/useWorkout';
import { WorkoutProvider } from '@/engine/WorkoutProvider';
import { workout } from '@/engine/workoutService';
import { createStore } from '@/foundation/store';
import { Text } from '@/foundation/ui/Text';
import { DIARIES } from '@/engine/simulation/phoneWorldService';
import type { SessionContext } from '@/session/sessionTypes';
import { SessionStore } from '@/session/useVandelorix';

const draws = { title: 0, exercises: 0 };

function Title() {
  draws.title += 1;
  return <Text>{useWorkout(store => store.active?.started_at) ? 'Идёт' : 'Нет тренировки'}</Text>;
}

function Exercises() {
  draws.exercises += 1;
  return <Text>{`Упражнений: ${useWorkout(store => store.active?.exercises.length ?? 0)}`}</Text>;
}

const [selectedProfile] = DIARIES;
const session = createStore({
  token: 'token',
  session: { user: { id: 'user' } },
  selectedProfile,
  canEdit: true,
  offline: true,
} as SessionContext);
const SignedIn = ({ children }: { children: ReactNode }) => (
  <SessionStore value={session}>{children}</SessionStore>
);

test('the selected diary opens, and a change redraws only who shows it', async () => {
  await render(
    <WorkoutProvider>
      <Title />
      <Exercises />
    </WorkoutProvider>,
    { wrapper: SignedIn },
  );
  await act(async () => workout.store.get().startWorkout());
  expect(screen.getByText('Идёт')).toBeTruthy();

  const before = { ...draws };
  await act(async () => workout.store.get().addExercises(['squat', 'press']));
  expect(screen.getByText('Упражнений: 2')).toBeTruthy();
  expect(draws).toEqual({ title: before.title, exercises: before.exercises + 1 });
});

test('outside its provider the store is refused', async () => {
  jest.spyOn(console, 'error').mockImplementation(() => undefined);
  await expect(render(<Title />)).rejects.toThrow('useWorkout must be used inside WorkoutProvider');
});
