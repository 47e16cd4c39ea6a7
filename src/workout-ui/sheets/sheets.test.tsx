import { act, fireEvent, render, screen, waitFor } from '@testing-library/react-native';
import { type ComponentProps, type ReactNode, useState } from 'react';

import { WorkoutContext } from '@/engine/useWorkout';
import { createStore } from '@/foundation/store/store';
import type { Profile } from '@/records/accountRecords';
import type { LocalWorkout, WorkoutStore } from '@/records/workoutTypes';
import type { SessionContext } from '@/session/sessionTypes';
import { SessionStoreContext } from '@/session/useVandelorix';
import { exerciseView } from '@/training-data/workout/exerciseView';
import {
  DONE_AT,
  sampleEntry,
  sampleExercise,
  sampleSet,
  sampleWorkout,
} from '@/training-data/workout/workoutSamples';
import { ManualOneRmSheet } from '@/workout-ui/one-rep-max/ManualOneRmSheet';
import { ExerciseMenuSheet } from '@/workout-ui/sheets/ExerciseMenuSheet';
import { IntensitySheet } from '@/workout-ui/sheets/IntensitySheet';
import { SupersetMenuSheet } from '@/workout-ui/sheets/SupersetMenuSheet';

const bench = sampleEntry('bench', 'wxxoo');
const row = sampleEntry('row', 'oo');
const squat = sampleEntry('squat', 'oo');
const workout = sampleWorkout([squat, bench, row]);
const catalog = new Map(
  workout.exercises.map(entry => [entry.exercise_id, sampleExercise(entry.exercise_id)]),
);
const swap = {
  sub: 'Жим · грудь',
  muscle: 'грудь',
  filter: 'Грудь',
  kept: null,
  options: [
    {
      exercise: sampleExercise('press'),
      equipment: 'Гантели',
      difference: '',
      last: null,
      when: null,
    },
  ],
};

function Diary({ children, active }: { children: ReactNode; active?: LocalWorkout }) {
  const [session] = useState(() =>
    createStore({ selectedProfile: { id: 'diary' } as Profile, canEdit: true } as SessionContext),
  );
  const [store] = useState(() =>
    createStore({
      catalogById: catalog,
      active: active ?? null,
      oneRms: { bench: 101.2 } as Record<string, number>,
      oneRmVersions: {} as Record<string, string>,
      lastDone: (_id: string) => null,
      refreshHistory: async () => undefined,
    } as WorkoutStore),
  );
  return (
    <SessionStoreContext value={session}>
      <WorkoutContext value={store}>{children}</WorkoutContext>
    </SessionStoreContext>
  );
}

const press = (name: string | RegExp) => fireEvent.press(screen.getByRole('button', { name }));

describe('the menu of an exercise', () => {
  const told = jest.fn();
  const tell = (what: string) => (value?: unknown) => void told(what, value);
  const menu = (props: Partial<ComponentProps<typeof ExerciseMenuSheet>> = {}) => (
    <Diary>
      <ExerciseMenuSheet
        exercise={bench}
        workout={workout}
        catalog={catalog}
        nextLetterIndex={0}
        candidates={[squat, row]}
        place={{ index: 0, count: 3, up: null, down: null }}
        swap={swap}
        onJoin={tell('join')}
        onMove={tell('move')}
        onReplace={tell('replace')}
        onSearch={tell('search')}
        onRemove={tell('remove')}
        onClose={tell('close')}
        {...props}
      />
    </Diary>
  );
  const calls = () => told.mock.calls.map(([what, value]) => (value ? `${what} ${value}` : what));
  beforeEach(() => told.mockClear());

  test('joins with the neighbour', async () => {
    await render(menu());
    expect(screen.getByText(/^2\sиз\s4 подходов$/)).toBeOnTheScreen();
    await press('Объединить в суперсет');
    expect(screen.getByRole('radio', { name: /^row-exercise, следующее/ })).toBeChecked();
    await press('Объединить');
    expect(calls()).toEqual(['join row', 'close']);
  });

  test('reports a replacement before it closes, and closes before a search', async () => {
    await render(menu());
    await press('Заменить упражнение');
    await press(/^Заменить на «press».*, ещё не делали$/);
    await press('Найти другое упражнение');
    expect(calls()).toEqual(['replace press', 'close', 'close', 'search']);
  });

  test('moves without closing, asks before a removal, and opens anew on its first page', async () => {
    const { rerender } = await render(menu());
    expect(screen.getByRole('button', { name: 'Выше' })).toBeDisabled();
    await press('Ниже');
    await press('Убрать из тренировки');
    expect(screen.getByText(/Записанные подходы этого упражнения удалятся/)).toBeOnTheScreen();
    expect(calls()).toEqual(['move 1']);
    await rerender(menu({ exercise: null }));
    await rerender(menu());
    await press('Убрать из тренировки');
    await press('Убрать');
    expect(calls()).toEqual(['move 1', 'remove', 'close']);
  });
});

test('the menu of a superset names its members and replaces only what is open', async () => {
  const done = sampleEntry('done', 'xx');
  const onRemove = jest.fn();
  await render(
    <Diary>
      <SupersetMenuSheet
        superset={{ group: 1, letter: 'А', members: [bench, done] }}
        catalog={catalog}
        roundText="круг 2 из 4"
        candidates={[]}
        swapFor={() => swap}
        onMove={jest.fn()}
        onReplace={jest.fn()}
        onSwap={jest.fn()}
        onAddThird={jest.fn()}
        onSplit={jest.fn()}
        onRemove={onRemove}
        onClose={jest.fn()}
      />
    </Diary>,
  );
  expect(screen.getAllByRole('button', { name: /^Заменить/ })).toHaveLength(1);
  expect(screen.queryByRole('button', { name: 'Добавить третье упражнение' })).toBeNull();
  expect(screen.getByRole('button', { name: 'Разделить на два упражнения' })).toBeEnabled();
  await press('Убрать А2 · Упражнение');
  await press('Убрать');
  expect(onRemove).toHaveBeenCalledWith('done');
});

test('the intensity sheet marks its suggestion only where no level is set, and explains only a guess', async () => {
  const choose = jest.fn();
  const sheet = (level: 'heavy' | null, suggested?: null, source?: 'auto') => {
    const entry = { ...bench, intensity_level: level, intensity_source: source };
    const view = exerciseView(entry, catalog.get(bench.exercise_id), null, null);
    return (
      <IntensitySheet
        view={{ ...view, suggestion: 'light' }}
        suggested={suggested}
        visible
        onClose={jest.fn()}
        onChoose={choose}
      />
    );
  };
  const checked = () => screen.queryByRole('radio', { checked: true })?.props.accessibilityLabel;
  const { rerender } = await render(sheet(null));
  expect(checked()).toBe('Лёгкая, 40–60% от 1ПМ, предложено');
  expect(screen.getByText(/^Похоже на.лёгкую/)).toBeVisible();
  await rerender(sheet('heavy'));
  expect(checked()).toBe('Тяжёлая, 75–90% от 1ПМ');
  expect(screen.queryByText(/^Похоже/)).toBeNull();
  await rerender(sheet('heavy', undefined, 'auto'));
  expect(screen.getByText(/^Похоже на.тяжёлую/)).toBeVisible();
  await rerender(sheet(null, null));
  expect(checked()).toBeUndefined();
  await press(/^Не\sзадавать$/);
  expect(choose).toHaveBeenCalledWith(null);
});

test('until there is a maximum, the sheet names what was just lifted, as the card does, and compares with it', async () => {
  const set = sampleSet('s', { actual_weight_kg: 84, actual_reps: 1, completed_at: DONE_AT });
  await render(
    <Diary active={sampleWorkout([{ ...bench, sets: [set] }])}>
      <ManualOneRmSheet exerciseId={bench.exercise_id} onClose={() => undefined} />
    </Diary>,
  );
  expect(screen.getByText(/^Сейчас.84.кг.·.в.этой.тренировке$/)).toBeOnTheScreen();
  expect(screen.getByLabelText('Вес, кг')).toHaveProp('value', '82,5');
  await fireEvent.changeText(screen.getByLabelText('Вес, кг'), '80');
  expect(screen.getByText(/^Это.ниже.текущего.максимума.84.кг/)).toBeOnTheScreen();
});

test('a refused maximum keeps what was typed; only an added one can be taken back', async () => {
  const requests: string[] = [];
  let refuse = true;
  const answer = (status: number, body: unknown) => Response.json(body, { status });
  const real = global.fetch;
  const history = [{ id: 'old', one_rm_kg: 101.2, source: 'workout', recorded_at: DONE_AT }];
  global.fetch = async (url, init) => {
    const method = init?.method ?? 'GET';
    if (method === 'GET') return answer(200, { items: history });
    requests.push(
      `${method} ${(url as string).replace(/^.*profiles/, '')} ${(init?.body as string) ?? ''}`,
    );
    if (refuse) return answer(500, { detail: 'broken' });
    const entry = { id: 'new', one_rm_kg: 116.67, source: 'manual', recorded_at: DONE_AT };
    history.push(entry);
    return answer(200, { ...entry, exercise_id: 'bench' });
  };
  const toast = jest.fn();
  const close = jest.fn();
  await render(
    <Diary>
      <ManualOneRmSheet exerciseId="bench" showToast={toast} onClose={close} />
    </Diary>,
  );
  expect(await screen.findByText(/расчётный/)).toBeOnTheScreen();
  expect(screen.getByLabelText('Вес, кг')).toHaveProp('value', '100');
  await fireEvent.changeText(screen.getByLabelText('Повторы'), '5');
  await press('Сохранить');
  expect(await screen.findByRole('alert')).toHaveTextContent(/Не\sудалось сохранить 1ПМ/);
  expect(screen.getByLabelText('Повторы')).toHaveProp('value', '5');
  expect(close).not.toHaveBeenCalled();

  refuse = false;
  await press('Сохранить');
  await waitFor(() => expect(close).toHaveBeenCalledTimes(1));
  expect(toast.mock.lastCall?.[0].message).toMatch(/^Максимум 116,7\sкг записан$/);
  await act(() => toast.mock.lastCall?.[0].onAction());
  expect(requests.slice(1)).toEqual([
    'POST /diary/one-rms {"exercise_id":"bench","one_rm_kg":116.67}',
    'DELETE /diary/one-rms/bench/new ',
  ]);
  refuse = true;
  await expect(toast.mock.lastCall?.[0].onAction()).rejects.toThrow(/^Не\sудалось удалить 1ПМ/);

  refuse = false;
  await press('Сохранить');
  await waitFor(() => expect(toast).toHaveBeenCalledTimes(2));
  expect(toast.mock.lastCall?.[0].onAction).toBeUndefined();
  global.fetch = real;
});

test('dismissed while it saves, the sheet closes no other one and still tells of a failure', async () => {
  const real = global.fetch;
  let refuse = () => {};
  global.fetch = (_, init) =>
    init?.method === 'POST'
      ? new Promise(resolve => {
          refuse = () => resolve(Response.json({ detail: 'broken' }, { status: 500 }));
        })
      : Promise.resolve(Response.json({ items: [] }));
  const toast = jest.fn();
  const close = jest.fn();
  const sheet = (exerciseId: string | null) => (
    <Diary>
      <ManualOneRmSheet exerciseId={exerciseId} showToast={toast} onClose={close} />
    </Diary>
  );
  const { rerender } = await render(sheet('bench'));
  await press('Сохранить');
  await rerender(sheet('squat'));
  refuse();
  await waitFor(() => expect(toast).toHaveBeenCalledTimes(1));
  expect(toast.mock.lastCall?.[0].message).toMatch(/^Не\sудалось сохранить 1ПМ/);
  expect(close).not.toHaveBeenCalled();
  global.fetch = real;
});
