import { act, render, screen } from '@testing-library/react-native';
import { Profiler, type ReactNode } from 'react';

import { useWorkout } from '@/engine/useWorkout';
import { WorkoutProvider } from '@/engine/WorkoutProvider';
import { workoutService } from '@/engine/workoutService';
import { createStore } from '@/foundation/store/store';
import { Text } from '@/foundation/ui/Text';
import type { SessionContext } from '@/session/sessionTypes';
import { SessionStoreContext } from '@/session/useVandelorix';

import { DIARIES } from '../../simulation/people';

function Title() {
  return <Text>{useWorkout(store => store.active?.started_at) ? 'Идёт' : 'Нет тренировки'}</Text>;
}

function Exercises() {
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
  <SessionStoreContext value={session}>{children}</SessionStoreContext>
);

test('the selected diary opens, and a change redraws only who shows it', async () => {
  const drawn: string[] = [];
  const note = (name: string) => void drawn.push(name);
  await render(
    <WorkoutProvider>
      <Profiler id="title" onRender={note}>
        <Title />
      </Profiler>
      <Profiler id="exercises" onRender={note}>
        <Exercises />
      </Profiler>
    </WorkoutProvider>,
    { wrapper: SignedIn },
  );
  await act(async () => workoutService.store.get().startWorkout());
  expect(screen.getByText('Идёт')).toBeTruthy();

  drawn.length = 0;
  await act(async () => workoutService.store.get().addExercises(['squat', 'press']));
  expect(screen.getByText('Упражнений: 2')).toBeTruthy();
  expect(drawn).toEqual(['exercises']);
});

test('outside its provider the store is refused', async () => {
  jest.spyOn(console, 'error').mockImplementation(() => undefined);
  await expect(render(<Title />)).rejects.toThrow('useWorkout must be used inside WorkoutProvider');
});
