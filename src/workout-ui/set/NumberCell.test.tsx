import { act, fireEvent, render, screen } from '@testing-library/react-native';
import type { ReactElement } from 'react';
import { AppState } from 'react-native';

import { setUnitSystem, type UnitSystem } from '@/foundation/language/units';
import { createStore } from '@/foundation/store/store';
import { useStore } from '@/foundation/store/useStore';
import { CellStepperBar, CellStepperProvider } from '@/workout-ui/set/CellStepper';
import { commitOpenCell } from '@/workout-ui/set/cellStepperStore';
import {
  type CellFormat,
  distanceCell,
  durationCell,
  repsCell,
  weightCell,
} from '@/workout-ui/set/cellValues';
import { NumberCell } from '@/workout-ui/set/NumberCell';

let handed: (number | null)[];
const record = createStore<{ value: number | null }>({ value: null });

interface FieldProps {
  preset: CellFormat;
  max?: number;
  editable?: boolean;
  place?: string;
}

/** Keeps the value as a workout would. */
function Field({ preset, ...cell }: FieldProps) {
  const value = useStore(record, now => now.value);
  return (
    <CellStepperProvider>
      <NumberCell
        {...preset}
        {...cell}
        value={value}
        accessibilityLabel="Поле"
        onCommit={next => {
          handed.push(next);
          record.set({ value: next });
        }}
      />
      <CellStepperBar />
    </CellStepperProvider>
  );
}

function show(field: ReactElement, value: number) {
  record.set({ value });
  return render(field);
}

const cell = () => screen.getByLabelText('Поле');
const text = () => cell().props.value as string;
const focus = () => fireEvent(cell(), 'focus');
const leave = () => fireEvent(cell(), 'blur');
const type = (...texts: string[]) =>
  texts.reduce(
    (done, next) => done.then(() => fireEvent.changeText(cell(), next)),
    Promise.resolve(),
  );

beforeEach(() => {
  handed = [];
  jest.useFakeTimers();
});
afterEach(() => {
  setUnitSystem('metric');
  jest.useRealTimers();
});

test.each<[string, UnitSystem, CellFormat, number, string]>([
  ['82.5 kg in pounds', 'imperial', weightCell, 82.5, '181,9'],
  ['1234 m', 'metric', distanceCell, 1234, '1,23'],
  ['90.4 s', 'metric', durationCell, 90.4, '1:30'],
])(
  'a touched cell keeps %s, also when what stood there is typed again',
  async (_, units, preset, value, shown) => {
    setUnitSystem(units);
    await show(<Field preset={preset} />, value);
    await focus();
    await leave();
    expect(handed).toEqual([]);

    await focus();
    await type(`${shown}0`, shown);
    await leave();
    expect(handed.at(-1)).toBe(value);
    expect(text()).toBe(shown);
  },
);

test('a value that comes from elsewhere stays, unless somebody types on', async () => {
  const shown = await show(<Field preset={weightCell} place="set" />, 60);
  await focus();
  await act(async () => record.set({ value: 70 }));
  expect(text()).toBe('70');
  await leave();
  expect(handed).toEqual([]);

  await focus();
  await type('65');
  await act(async () => record.set({ value: 80 }));
  expect(text()).toBe('65');
  await leave();
  expect([handed, text()]).toEqual([[65], '80']);

  await focus();
  await type('65');
  await act(async () => record.set({ value: 80 }));
  await leave();
  expect([handed, text()]).toEqual([[65, 65], '80']);

  await focus();
  await type('65');
  await act(async () => record.set({ value: 80 }));
  await type('657', '65');
  await leave();
  expect([handed.slice(2), text()]).toEqual([[65, 657, 65], '65']);

  await focus();
  await type('7');
  await act(async () => record.set({ value: 80 }));
  await shown.rerender(<Field key="another layout" preset={weightCell} place="set" />);
  expect(text()).toBe('80');
});

test('whoever comes back finds what was entered elsewhere, or goes on with what he was typing', async () => {
  const listen = jest.spyOn(AppState, 'addEventListener');
  const lookElsewhere = () =>
    act(async () => listen.mock.calls.forEach(([, listener]) => listener('background')));
  await show(<Field preset={weightCell} />, 60);
  await focus();
  await type('7', '72', '72,');
  await lookElsewhere();
  expect(text()).toBe('72,');
  await type('72,5');
  await act(async () => record.set({ value: 15 }));
  expect(text()).toBe('72,5');
  await type('72,');
  await lookElsewhere();
  await act(async () => record.set({ value: 20 }));
  expect(text()).toBe('20');
  await leave();
  expect(handed).toEqual([7, 72, 72.5, 72]);
});

test.each<[string, CellFormat, string[], (number | null)[], string]>([
  ['every readable change', weightCell, ['1', '12', '12,', '12,5'], [1, 12, 12.5], '12,5'],
  ['the limit', repsCell, ['1500'], [1000], '1000'],
  ['whole repetitions', repsCell, ['7,6'], [8], '8'],
  ['nothing, only when it is left', weightCell, [''], [null], ''],
  ['nothing for what it cannot read', weightCell, ['1,2,3'], [null], ''],
  ['minutes', durationCell, ['90'], [5400], '1:30:00'],
  ['no time below zero', durationCell, ['-5'], [0], '0:00'],
])('a cell hands over %s', async (_, preset, texts, values, shown) => {
  await show(<Field preset={preset} max={1000 * 60} />, 40);
  await focus();
  await type(...texts);
  await leave();
  expect(handed).toEqual(values);
  expect(text()).toBe(shown);
});

test('the value that stood there counts as typed when it is typed', async () => {
  await show(<Field preset={repsCell} />, 8);
  await focus();
  await type('8');
  await leave();
  expect(handed).toEqual([8]);
  await focus();
  await type('', '8');
  await leave();
  expect(handed).toEqual([8, 8]);
});

test('the bar steps the cell up to its limit, follows it and goes after it', async () => {
  await show(<Field preset={weightCell} max={49} />, 47);
  expect(screen.queryByText('Вес')).toBeNull();
  await focus();
  await fireEvent.press(screen.getByRole('button', { name: 'Увеличить на 2,5\u00A0кг' }));
  await type('48');
  await fireEvent.press(screen.getByRole('button', { name: 'Шаг 2,5\u00A0кг, изменить' }));
  await fireEvent.press(screen.getByRole('button', { name: 'Уменьшить на 5\u00A0кг' }));
  expect(handed).toEqual([49, 48, 43]);
  await leave();
  expect(screen.getByText('Вес')).toBeTruthy();
  await act(async () => jest.advanceTimersByTime(250));
  expect(screen.queryByText('Вес')).toBeNull();
});

test('an emptied cell is taken over before its set is ticked', async () => {
  await show(<Field preset={repsCell} />, 8);
  await focus();
  await type('');
  expect(handed).toEqual([]);
  await act(async () => commitOpenCell());
  expect(handed).toEqual([null]);
});

test('a cell that was emptied empties no set that somebody else has ticked meanwhile', async () => {
  const shown = await show(<Field preset={repsCell} />, 8);
  await focus();
  await type('');
  await shown.rerender(<Field preset={repsCell} editable={false} />);
  await leave();
  expect([handed, text()]).toEqual([[], '8']);
});
