import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { type ReactNode, useState } from 'react';

import { LargeExercise } from '@/active-workout/large/LargeExercise';
import { RestBar } from '@/active-workout/rest/RestBar';
import { RestSettingsSheet } from '@/active-workout/rest/RestSettingsSheet';
import { SummaryHead } from '@/active-workout/summary/SummaryHead';
import { noteConnection } from '@/api/connection';
import { WorkoutContext } from '@/engine/useWorkout';
import { DEFAULT_APP_SETTINGS } from '@/foundation/settings/appSettings';
import { AppSettingsContext } from '@/foundation/settings/useAppSettings';
import { createStore } from '@/foundation/store/store';
import type { OutboxEntry, WorkoutStore } from '@/records/workoutTypes';
import type { SessionContext } from '@/session/sessionTypes';
import { SessionStoreContext } from '@/session/useVandelorix';
import { exerciseView } from '@/training-data/workout/exerciseView';
import { sampleEntry, sampleExercise, sampleSet } from '@/training-data/workout/workoutSamples';

const session = createStore({ selectedProfile: null, canEdit: true } as unknown as SessionContext);
const button = (name: string) => screen.getByRole('button', { name });
const none = () => undefined;

test.each([
  ['before the window', 30, undefined, 'Ещё 1:00', 'Следующий подход. 60 × 8'],
  ['in the window', 90, undefined, 'Отдых 1:30', 'Следующий подход. 60 × 8. Можно начинать'],
  ['at its end', 180, undefined, 'Отдых 3:00', 'Следующий подход. 60 × 8. Можно начинать'],
  ['after it', 181, undefined, 'Отдых 3:01', 'Следующий подход. 60 × 8. Дольше обычного'],
  ['with a changed clock', -50, undefined, 'Ещё 1:30', 'Следующий подход. 60 × 8'],
  ['in a round', 30, 2, null, 'Следующий подход. 60 × 8. Ещё 1:00'],
])('the rest %s', async (_, elapsed, round, clock, spoken) => {
  jest.useFakeTimers({ now: 1_000_000_000 });
  await render(
    <RestBar
      startedAt={Date.now() - elapsed * 1000}
      lo={90}
      hi={180}
      round={round}
      preview="60 × 8"
      sideLabel="Дальше"
      sideAria="Дальше"
      onNext={none}
      onSide={none}
      onExtend={none}
      onStop={none}
    />,
  );
  expect(screen.queryByRole('timer')?.props.children ?? null).toBe(clock);
  expect(button(spoken)).toBeTruthy();
  jest.useRealTimers();
});

test('the name of a focused button counts no seconds, which would be read aloud', async () => {
  jest.useFakeTimers({ now: 1_000_000_000 });
  await render(
    <RestBar
      startedAt={Date.now()}
      lo={90}
      hi={180}
      round={2}
      preview="60 × 8"
      sideLabel="Дальше"
      sideAria="Дальше"
      onNext={none}
      onSide={none}
      onExtend={none}
      onStop={none}
    />,
  );
  const pass = (seconds: number) => act(async () => jest.advanceTimersByTime(seconds * 1000));
  await pass(30);
  await fireEvent(button('Следующий подход. 60 × 8. Ещё 1:00'), 'focus');
  await pass(30);
  const next = button('Следующий подход. 60 × 8. Ещё 1:00');
  await pass(40);
  expect(button('Следующий подход. 60 × 8. Отдых 1:30. Можно начинать')).toBeTruthy();
  await fireEvent(next, 'blur');
  expect(button('Следующий подход. 60 × 8. Отдых 1:40. Можно начинать')).toBeTruthy();
  jest.useRealTimers();
});

test('a rest of the user’s own is typed in', async () => {
  const store = createStore({
    settings: { ...DEFAULT_APP_SETTINGS, restTimerEnabled: true },
    ready: true,
  });
  const update = jest.fn(patch =>
    store.set({ settings: { ...store.get().settings, ...patch }, ready: true }),
  );
  const onClose = jest.fn();
  await render(
    <AppSettingsContext value={{ store, update }}>
      <WorkoutContext value={createStore({ setRestTimerEnabled: none } as unknown as WorkoutStore)}>
        <RestSettingsSheet visible onClose={onClose} />
      </WorkoutContext>
    </AppSettingsContext>,
  );
  await fireEvent.press(button('Другое время'));
  for (const [minutes, seconds, hint] of [
    ['5', '75', 'Секунды — от 0 до 59'],
    ['0', '00', 'Введите время от 0:01 до 99:59'],
  ] as const) {
    await fireEvent.changeText(screen.getByLabelText('Минуты'), minutes);
    await fireEvent.changeText(screen.getByLabelText('Секунды'), seconds);
    expect(screen.getByText(hint)).toBeTruthy();
    await fireEvent.press(button('Сохранить'));
    expect(update).not.toHaveBeenCalled();
  }
  await fireEvent.changeText(screen.getByLabelText('Минуты'), '');
  await fireEvent.changeText(screen.getByLabelText('Секунды'), '5');
  await fireEvent.press(button('Сохранить'));
  expect(update).toHaveBeenCalledWith({ restMode: 'fixed', restFixedS: 5 });
  expect(button('Другое время, 0:05')).toBeTruthy();
  expect(onClose).not.toHaveBeenCalled();
});

function Large({ weight, onChange }: { weight: number | null; onChange: (kg: unknown) => void }) {
  const [kg, setKg] = useState<number | null>(weight);
  const entry = sampleEntry('a', '', {
    sets: [sampleSet('s', { actual_weight_kg: kg, actual_reps: 8 })],
  });
  return (
    <LargeExercise
      view={exerciseView(entry, sampleExercise('a'), null, 's')}
      position={1}
      count={1}
      editable
      onToggleSet={none}
      onAddSet={none}
      onUpdateSet={(_, { actual_weight_kg: next }) => {
        onChange(next);
        setKg(next ?? null);
      }}
    />
  );
}

test('large steppers hand over only what was changed', async () => {
  const changes: unknown[] = [];
  const show = (children: ReactNode) =>
    render(<SessionStoreContext value={session}>{children}</SessionStoreContext>);
  await show(<Large weight={37.4567} onChange={kg => changes.push(kg)} />);
  const [weight] = screen.getAllByPlaceholderText('—');
  if (!weight) throw new Error('No field');
  await fireEvent(weight, 'focus');
  await fireEvent(weight, 'blur');
  expect(changes).toEqual([]);

  await fireEvent(weight, 'focus');
  await fireEvent.changeText(weight, '40');
  await fireEvent.press(button('Больше: вес'));
  await fireEvent(weight, 'blur');
  expect(changes).toEqual([40, 42.5]);

  await fireEvent(weight, 'focus');
  await fireEvent.changeText(weight, 'abc');
  expect(changes).toHaveLength(2);
  await fireEvent(weight, 'blur');
  expect(changes.at(-1)).toBeNull();
  await fireEvent.press(button('Меньше: вес'));
  await fireEvent.press(button('Больше: вес'));
  expect(changes.slice(2)).toEqual([null, 2.5]);

  // In an emptied field a step starts from nothing, though the old value is still stored.
  await fireEvent.press(button('Больше: вес'));
  await fireEvent(weight, 'focus');
  await fireEvent.changeText(weight, '');
  await fireEvent.press(button('Больше: вес'));
  expect(changes.slice(4)).toEqual([5, null, 2.5]);
});

test('a finished workout speaks of a missing connection only when no answer comes', async () => {
  jest.useFakeTimers();
  const workout = createStore({ syncState: 'syncing' } as WorkoutStore);
  const record = { status: 'done' } as OutboxEntry;
  const head = <SummaryHead record={record} title="Ноги" finished byCoach={false} onPhoneOnly />;
  await render(<WorkoutContext value={workout}>{head}</WorkoutContext>);
  const isTold = () => screen.queryByText(/появится.связь/) !== null;
  const lose = (isLost: boolean) => act(async () => noteConnection(isLost));
  await act(async () => jest.advanceTimersByTime(4000));
  expect(isTold()).toBe(false);
  await lose(true);
  expect(isTold()).toBe(true);
  await lose(false);
  expect(isTold()).toBe(false);
  await act(async () => jest.advanceTimersByTime(4000));
  expect(isTold()).toBe(true);
  jest.useRealTimers();
});
