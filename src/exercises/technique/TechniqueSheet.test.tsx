import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { AppState } from 'react-native';

import { WorkoutContext } from '@/engine/useWorkout';
import { TechniqueSheet } from '@/exercises/technique/TechniqueSheet';
import { createStore } from '@/foundation/store/store';
import type { Profile } from '@/records/accountRecords';
import type { NoteUpdate } from '@/records/operationTypes';
import type { WorkoutStore } from '@/records/workoutTypes';
import type { SessionContext } from '@/session/sessionTypes';
import { SessionStoreContext } from '@/session/useVandelorix';
import { mergedText } from '@/training-data/workout/mergedText';
import { sampleExercise } from '@/training-data/workout/workoutSamples';

const plank = sampleExercise('plank', 'time', { slug: 'plank', name: 'Планка' });
const told: string[] = [];
const workout = createStore({} as WorkoutStore);
const session = createStore({} as SessionContext);
const openDiary = (id: string, canEdit = true, relationship: Profile['relationship'] = 'self') =>
  session.set({ selectedProfile: { id, relationship } as Profile, canEdit } as SessionContext);

/** A server that lists its notes after `listMs` and joins every change with what it holds. */
let notes: { exercise_id: string; note: string }[] = [];
let listMs = 0;
beforeEach(() => {
  jest.useFakeTimers();
  told.length = 0;
  notes = [];
  listMs = 0;
  jest.spyOn(globalThis, 'fetch').mockImplementation(async (url, init) => {
    if (init?.method !== 'PUT') {
      if (listMs > 0) await new Promise(done => setTimeout(done, listMs));
      return Response.json({ items: notes });
    }
    const written = JSON.parse(init.body as string) as NoteUpdate;
    const note = mergedText(written.note, written.seen ?? [], notes[0]?.note ?? '');
    notes = [{ exercise_id: 'plank', note }];
    told.push(`${/profiles\/(\w+)/.exec(url as string)?.[1]}: ${note}`);
    return Response.json({ exercise_id: 'plank', note });
  });
});
afterEach(() => jest.useRealTimers());

const sheet = (exercise: typeof plank | null = plank) => (
  <SessionStoreContext value={session}>
    <WorkoutContext value={workout}>
      <TechniqueSheet
        exercise={exercise}
        onClose={() => told.push('closed')}
        onProgress={({ name }) => told.push(`progress: ${name}`)}
      />
    </WorkoutContext>
  </SessionStoreContext>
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

test('what was typed stays as it is while the field has the focus', async () => {
  openDiary('focus');
  await render(sheet());
  await wait(0);
  await fireEvent(field(), 'focus');
  await fireEvent.changeText(field(), 'локти\n');
  await wait(3000);
  expect([field().props.value, told]).toEqual(['локти\n', ['focus: локти']]);
  await fireEvent(field(), 'blur');
  // What lies below must not move while it is tapped.
  expect(field().props.value).toBe('локти\n');
  await wait(500);
  expect(field().props.value).toBe('локти');
});

test.each([
  ['before the first pause', 500],
  ['after it', 4000],
])('a note typed on a new phone joins the old one that comes %s', async (_, ms) => {
  openDiary(`slow${ms}`);
  notes = [{ exercise_id: 'plank', note: 'коврик' }];
  listMs = ms;
  await render(sheet());
  await wait(0);
  await fireEvent(field(), 'focus');
  await fireEvent.changeText(field(), 'локти');
  await wait(9000);
  await fireEvent.changeText(field(), 'локти ближе');
  await wait(9000);
  expect(field().props.value).toBe('локти ближе');
  await fireEvent(field(), 'blur');
  await wait(500);
  expect(field().props.value).toBe('коврик\nлокти ближе');
  expect(told).toEqual([`slow${ms}: коврик\nлокти`, `slow${ms}: коврик\nлокти ближе`]);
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
  // The diary changes while the note is being typed: the first text belongs to the first diary.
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
  openDiary('viewer', true, 'coach');
  await render(sheet());
  await wait(0);
  expect(screen.getByLabelText('Заметка спортсмена к технике')).toBeTruthy();
  await act(() => openDiary('viewer', false, 'coach'));
  expect(screen.queryByLabelText('Заметка спортсмена к технике')).toBeNull();
  expect(screen.getByText('Заметки нет')).toBeTruthy();
});
