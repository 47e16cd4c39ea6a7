import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { router } from 'expo-router';
import { renderRouter } from 'expo-router/testing-library';
import { type ReactNode, useEffect, useState } from 'react';
import { Text, View } from 'react-native';

import { useWorkout } from '@/engine/useWorkout';
import { createStore } from '@/foundation/store/store';
import { hintViews } from '@/hints/hintViewCountsStore';
import { useHint } from '@/hints/useHint';
import type { HintsUpdate } from '@/records/operationTypes';
import type { TrainingPreferences } from '@/records/workoutRecords';
import type { WorkoutStore } from '@/records/workoutTypes';
import type { SessionContext } from '@/session/sessionTypes';
import { preferencesStore } from '@/training-data/goals/preferencesStore';

import { DiaryFrame } from '../../simulation/DiaryFrame';

const session = createStore({
  session: { user: { id: 'coach' } },
  profiles: [{ id: 'anna', relationship: 'coach' }],
  archivedProfiles: [],
  selectedProfile: null,
} as unknown as SessionContext);
const workout = createStore({} as WorkoutStore);

function Athletes() {
  const hint = useHint({ screen: 'athletes', athletes: 1 });
  return (
    <View>
      {hint.plate('athletes.open', { edge: 'bottom', at: -30 })}
      {hint.toast}
    </View>
  );
}

function Summary() {
  const firstWorkout = useWorkout(({ history }) => history !== undefined);
  return useHint({ screen: 'summary', firstWorkout }).plate('summary.progress');
}

const built = jest.fn();

function Content() {
  useEffect(built, []);
  return <View />;
}

/** Its hint stands on a part that is turned away at first. */
function Parts() {
  const [seen, setSeen] = useState(false);
  const hint = useHint({ screen: 'summary', firstWorkout: true }, { seen });
  return (
    <View>
      <Text onPress={() => setSeen(!seen)}>Повернуть</Text>
      {hint.plate('summary.progress', null, null, <Content />)}
    </View>
  );
}

const button = (name: string) => screen.queryByRole('button', { name });

beforeEach(() => {
  const kept = ['home.start'];
  jest.spyOn(globalThis, 'fetch').mockImplementation(async (_, init) => {
    const update = JSON.parse((init?.body as string) ?? '{}') as Partial<HintsUpdate>;
    kept.push(...(update.shown ?? []));
    const shown = kept.map(key => ({ key }));
    return Response.json({ disabled: update.disabled ?? false, shown });
  });
});

const open = (Screen: () => ReactNode) =>
  renderRouter(
    {
      index: () => (
        <DiaryFrame session={session} workout={workout}>
          <Screen />
        </DiaryFrame>
      ),
      more: () => <View />,
    },
    { initialUrl: '/' },
  );

test('hints are switched off and on again, and go after three visits without an answer', async () => {
  await open(Athletes);
  await waitFor(() => expect(button('Понятно')).toBeTruthy());
  await fireEvent.press(screen.getByRole('button', { name: 'Без подсказок' }));
  expect(button('Понятно')).toBeNull();
  await fireEvent.press(screen.getByRole('button', { name: 'Отменить' }));
  expect(button('Понятно')).toBeTruthy();

  for (const visit of [1, 2, 3]) {
    expect([visit, button('Понятно') !== null]).toEqual([visit, true]);
    await act(async () => router.push('/more'));
    await act(async () => router.back());
  }
  expect(button('Понятно')).toBeNull();
});

test('a hint that hangs on the history comes as late as the history', async () => {
  const own = { id: 'own', relationship: 'self' };
  session.set(now => ({ ...now, profiles: [own], selectedProfile: own }) as SessionContext);
  preferencesStore.remember('own', { equipment: [] } as unknown as TrainingPreferences);
  await open(Summary);
  await act(() => jest.advanceTimersByTimeAsync(50));
  expect(button('Понятно')).toBeNull();
  await act(async () => workout.set({ history: [{ status: 'done' }] } as WorkoutStore));
  await waitFor(() => expect(button('Понятно')).toBeTruthy());
});

test('a hint counts when its part is turned to the user, and is built only once', async () => {
  await open(Parts);
  await waitFor(() => expect(button('Понятно')).toBeTruthy());
  const views: number[] = [];
  const before = hintViews('coach', 'summary.progress');
  for (let turns = 0; turns < 4; turns += 1) {
    views.push(hintViews('coach', 'summary.progress') - before);
    await fireEvent.press(screen.getByText('Повернуть'));
  }
  expect(views).toEqual([0, 1, 1, 1]);
  expect(built).toHaveBeenCalledTimes(1);
});
