import { act, render } from '@testing-library/react-native';

import { LedWorkoutTracker } from '@/coach/frame/LedWorkoutTracker';
import { getLed, setLed } from '@/engine/ledWorkoutStore';
import { createStore } from '@/foundation/store/store';
import type { WorkoutStore } from '@/records/workoutTypes';
import type { SessionContext } from '@/session/sessionTypes';
import { newWorkout } from '@/training-data/workout/localWorkout';

import { DiaryFrame } from '../../../simulation/DiaryFrame';

test('a led workout is remembered while its diary is being read, until it has ended there', async () => {
  const active = newWorkout('anna');
  const led = { profileId: 'anna', name: 'Анна', workoutId: active.id, done: 0, total: 0 };
  const session = createStore({
    session: { user: { id: 'coach' } },
    selectedProfile: { id: 'own', relationship: 'self' },
  } as unknown as SessionContext);
  const workout = createStore({
    diary: 'own',
    active: null,
    history: [],
  } as unknown as WorkoutStore);
  setLed(led);
  await render(
    <DiaryFrame session={session} workout={workout}>
      <LedWorkoutTracker />
    </DiaryFrame>,
  );
  const selectedProfile = { id: 'anna', display_name: 'Анна', relationship: 'coach' };
  await act(async () => session.set(now => ({ ...now, selectedProfile }) as SessionContext));
  expect(getLed()).toEqual(led);
  const steps: [Partial<WorkoutStore>, object | null][] = [
    [{ diary: 'anna', history: undefined }, led],
    [{ active, history: [] }, led],
    [{ active: null }, null],
  ];
  for (const [change, expected] of steps) {
    await act(async () => workout.set(now => ({ ...now, ...change })));
    expect(getLed()).toEqual(expected);
  }
});
