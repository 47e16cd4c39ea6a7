import { act, fireEvent, within } from '@testing-library/react-native';
import { router, Stack } from 'expo-router';
import { renderRouter, screen } from 'expo-router/testing-library';
import { Dimensions, Text } from 'react-native';

import { WorkoutContext } from '@/engine/useWorkout';
import { workoutService } from '@/engine/workoutService';
import { createStore } from '@/foundation/store/store';
import { useStore } from '@/foundation/store/useStore';
import { FoldNav } from '@/navigation/FoldNav';
import type { Profile } from '@/records/accountRecords';
import { session } from '@/session/sessionService';
import { SessionStoreContext } from '@/session/useVandelorix';
import { TabsLayout } from '@/shell/TabsLayout';

const PHONE = { width: 412, height: 915 };
const FOLD_LANDSCAPE = { width: 1104, height: 884 };

const resize = (size: typeof PHONE) =>
  act(async () => Dimensions.set({ window: { ...size, scale: 2, fontScale: 1 } }));

const page = (text: string) => () => <Text>{text}</Text>;

async function openTabs(ProgressPage = page('Страница прогресса'), loading = false) {
  const store = createStore({ ...session.store.get(), loading });
  await renderRouter(
    {
      _layout: () => (
        <SessionStoreContext value={store}>
          <WorkoutContext value={workoutService.store}>
            <Stack screenOptions={{ headerShown: false }} />
          </WorkoutContext>
        </SessionStoreContext>
      ),
      exercise: () => <FoldNav current="dashboard" placement="rail" />,
      '(tabs)/_layout': TabsLayout,
      '(tabs)/workout': page('Страница тренировки'),
      '(tabs)/dashboard': ProgressPage,
      '(tabs)/plan': page('Страница календаря'),
      '(tabs)/athletes-tab': page('Страница спортсменов'),
      '(tabs)/more': () => <FoldNav current="more" placement="rail" />,
    },
    { initialUrl: '/workout' },
  );
  return store;
}

/** The names of the sections, the selected one in brackets. */
function sections(at = 0) {
  const list = screen.getAllByLabelText('Разделы')[at];
  const tabs = list ? within(list).queryAllByRole('tab') : [];
  return tabs.map(({ props: { accessibilityLabel: name, accessibilityState } }) =>
    accessibilityState.selected ? `[${name}]` : name,
  );
}

test('the sections stay the same whether the window shows a bar or a rail', async () => {
  await resize(PHONE);
  await openTabs();
  expect(sections()).toEqual(['[Тренировка]', 'Прогресс', 'Календарь', 'Ещё']);
  await fireEvent.press(screen.getByRole('tab', { name: 'Календарь' }));
  expect(screen).toHavePathname('/plan');

  await resize(FOLD_LANDSCAPE);
  expect(sections()).toEqual(['Тренировка', 'Прогресс', '[Календарь]', 'Ещё']);
  await fireEvent.press(screen.getByRole('tab', { name: 'Прогресс' }));
  expect(screen.getByText('Страница прогресса')).toBeVisible();
});

test('the first athlete brings the section of the athletes, in the tabs and beside other screens', async () => {
  await resize(PHONE);
  const store = await openTabs();
  await fireEvent.press(screen.getByRole('tab', { name: 'Ещё' }));
  const athlete = { id: 'a', relationship: 'coach', subject_user_id: 'b' } as Profile;
  await act(async () => store.set(state => ({ ...state, profiles: [athlete] })));
  const all = ['Тренировка', 'Прогресс', 'Календарь', 'Спортсмены', '[Ещё]'];
  expect([sections(0), sections(1)]).toEqual([all, all]);
});

test('no section is shown until it is known whether there are athletes, or that takes long', async () => {
  jest.useFakeTimers();
  await resize(PHONE);
  const store = await openTabs(undefined, true);
  expect(sections()).toEqual([]);
  await act(async () => store.set(state => ({ ...state, loading: false })));
  expect(sections()).toHaveLength(4);

  await openTabs(undefined, true);
  await act(async () => jest.advanceTimersByTime(1000));
  expect(sections()).toHaveLength(4);
  jest.useRealTimers();
});

test('a section opened beside another screen closes that screen', async () => {
  await resize(FOLD_LANDSCAPE);
  await openTabs();
  await act(async () => router.push('/exercise'));
  await fireEvent.press(screen.getByRole('tab', { name: 'Календарь' }));
  expect(screen).toHavePathname('/plan');
  expect(router.canDismiss()).toBe(false);
});

test('a section that nobody sees stands still, and is up to date when it is shown', async () => {
  await resize(PHONE);
  const workouts = createStore({ done: 0 });
  const drawn = jest.fn();
  await openTabs(() => {
    const done = useStore(workouts, state => state.done);
    drawn();
    return <Text>{`Сделано: ${done}`}</Text>;
  });
  await fireEvent.press(screen.getByRole('tab', { name: 'Прогресс' }));
  await act(async () => workouts.set({ done: 1 }));
  expect(screen.getByText('Сделано: 1')).toBeVisible();

  await fireEvent.press(screen.getByRole('tab', { name: 'Календарь' }));
  drawn.mockClear();
  await act(async () => workouts.set({ done: 2 }));
  await act(async () => workouts.set({ done: 3 }));
  expect(drawn).not.toHaveBeenCalled();
  await fireEvent.press(screen.getByRole('tab', { name: 'Прогресс' }));
  expect(screen.getByText('Сделано: 3')).toBeVisible();
  expect(drawn).toHaveBeenCalledTimes(1);
});

test('a section that fails leaves the others, and can be tried again', async () => {
  await resize(PHONE);
  const told = jest.spyOn(console, 'error').mockImplementation(() => {});
  let isBroken = true;
  await openTabs(() => {
    if (isBroken) throw new Error('A broken record');
    return <Text>Страница прогресса</Text>;
  });
  await fireEvent.press(screen.getByRole('tab', { name: 'Прогресс' }));
  expect(screen.getByText('Экран не открылся')).toBeVisible();
  await fireEvent.press(screen.getByRole('tab', { name: 'Календарь' }));
  expect(screen.getByText('Страница календаря')).toBeVisible();

  isBroken = false;
  await fireEvent.press(screen.getByRole('tab', { name: 'Прогресс' }));
  await fireEvent.press(screen.getByRole('button', { name: 'Попробовать ещё раз' }));
  expect(screen.getByText('Страница прогресса')).toBeVisible();
  told.mockRestore();
});
