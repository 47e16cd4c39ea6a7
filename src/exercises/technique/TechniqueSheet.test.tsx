import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { AppState } from 'react-native';

import { WorkoutContext } from '@/engine/useWorkout';
import { TechniqueSheet } from '@/exercises/technique/TechniqueSheet';
import { createStore } from '@/foundation/store/store';
import type { Profile } from '@/records/accountRecords';
import type { WorkoutStore } from '@/records/workoutTypes';
import type { SessionContext } from '@/session/sessionTypes';
import { SessionStore } from '@/session/useVandelorix';
import { sampleExercise } from '@/training-data/workout/workoutSamples';

const plank = sampleExercise('plank', 'time', { slug: 'plank', name: 'Планка' });
const told: string[] = [];
const workout = createStore({} as WorkoutStore);
const session = createStore({} as SessionContext);
const openDiary = (id: string, canEdit = true) =>
  session.set({ selectedProfile: { id } as Profile, canEdit } as SessionContext);

/** The server knows no notes and takes every one. */
beforeEach(() => {
  jest.useFakeTimers();
  told.length = 0;
  jest.spyOn(globalThis, 'fetch').mockImplementation(async (url, init) => {
    if (init?.method !== 'PUT') return Response.json({ items: [] });
    const { note } = JSON.parse(init.body as string) as { note: string };
    told.push(`${/profiles\/(\w+)/.exec(url as string)?.[1]}: ${note}`);
    return Response.json({ exercise_id: 'plank', note });
  });
});
afterEach(() => jest.useRealTimers());

const sheet = (exercise: typeof plank | null = plank) => (
  <SessionStore value={session}>
    <WorkoutContext value={workout}>
      <TechniqueSheet
        exercise={exercise}
        onClose={() => told.push('closed')}
        onProgress={({ name }) => told.push(`progress: ${name}`)}
      />
    </WorkoutContext>
  </SessionStore>
);
const field = () => screen.getByLabelText('Моя заметка к технике');
const wait = (ms: number) => act(() => jest.advanceTimersByTimeAsync(ms));

test('a note is saved after a pause, without the spaces at its ends', async () => {
  openDiary('pause');
  await render(sheet());
  await wait(0);
  await fireEvent.changeText(field(), 'локти');
  await wait(1499);
  await fireEvent.changeText(field(), 'локти  ');
  await wait(1499);
  expect(told).toEqual([]);
  await wait(1);
  expect(told).toEqual(['pause: локти']);
  expect(field().props.value).toBe('локти');
});

test('leaving at once loses nothing', async () => {
  openDiary('link');
  const { rerender, unmount } = await render(sheet());
  await wait(0);
  await fireEvent.changeText(field(), 'коврик');
  await fireEvent.press(screen.getByRole('link', { name: 'Прогресс в упражнении' }));
  await wait(0);
  expect(told.sort()).toEqual(['closed', 'link: коврик', 'progress: Планка']);

  await rerender(sheet(null));
  await rerender(sheet());
  await fireEvent.changeText(field(), 'таз');
  // The diary changes while the note is being typed: it belongs to the one before.
  await act(() => openDiary('other'));
  await fireEvent.changeText(field(), 'плечи');
  await unmount();
  await wait(0);
  expect(told.slice(3)).toEqual(['link: таз', 'other: плечи']);
});

test('a half-typed note is saved when the app goes out of sight', async () => {
  const listen = jest.spyOn(AppState, 'addEventListener');
  openDiary('background');
  await render(sheet());
  await wait(0);
  await fireEvent.changeText(field(), 'спина');
  await act(async () => listen.mock.calls.forEach(([, listener]) => listener('background')));
  await wait(0);
  expect(told).toEqual(['background: спина']);
});

test('who may only look sees the note but no field', async () => {
  openDiary('viewer', false);
  await render(sheet());
  await wait(0);
  expect(screen.queryByLabelText('Моя заметка к технике')).toBeNull();
  expect(screen.getByText('Заметки нет')).toBeTruthy();
});
