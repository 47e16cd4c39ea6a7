import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { router } from 'expo-router';
import { renderRouter } from 'expo-router/testing-library';
import { View } from 'react-native';

import { DiaryFrame } from '@/engine/simulation/DiaryFrame';
import { createStore } from '@/foundation/store/store';
import { useHint } from '@/hints/useHint';
import { useHints } from '@/hints/useHints';
import type { HintsUpdate } from '@/records/operationTypes';
import type { WorkoutStore } from '@/records/workoutTypes';
import type { SessionContext } from '@/session/sessionTypes';

const session = createStore({
  session: { user: { id: 'coach' } },
  profiles: [{ id: 'anna', relationship: 'coach' }],
  archivedProfiles: [],
  selectedProfile: null,
} as unknown as SessionContext);
const workout = createStore({} as WorkoutStore);

function Athletes() {
  // The list comes after what the account has answered.
  const isDrawn = useHints().ready;
  const hint = useHint(isDrawn ? { screen: 'athletes', athletes: 1 } : null);
  return (
    <View>
      {hint.plate('athletes.open', { edge: 'bottom', at: -30 })}
      {hint.toast}
    </View>
  );
}

const button = (name: string) => screen.queryByRole('button', { name });

beforeEach(async () => {
  const kept = ['home.start'];
  jest.spyOn(globalThis, 'fetch').mockImplementation(async (_, init) => {
    const update = JSON.parse((init?.body as string) ?? '{}') as Partial<HintsUpdate>;
    kept.push(...(update.shown ?? []));
    const shown = kept.map(key => ({ key }));
    return Response.json({ disabled: update.disabled ?? false, shown });
  });
  await renderRouter(
    {
      index: () => (
        <DiaryFrame session={session} workout={workout}>
          <Athletes />
        </DiaryFrame>
      ),
      more: () => <View />,
    },
    { initialUrl: '/' },
  );
  await waitFor(() => expect(button('Понятно')).toBeTruthy());
});

test('hints are switched off and on again, and go after three visits without an answer', async () => {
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
