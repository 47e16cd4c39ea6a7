import { act, fireEvent, render, screen, within } from '@testing-library/react-native';
import type { ReactNode } from 'react';

import { createSettingsService } from '@/foundation/settings/appSettingsService';
import { AppSettingsContext } from '@/foundation/settings/useAppSettings';
import { createStore } from '@/foundation/store/store';
import { ThemeProvider } from '@/foundation/theme/ThemeProvider';
import { createMemoryDisk } from '@/platform/memoryDisk';
import type { SessionContext } from '@/session/sessionTypes';
import { SessionStoreContext } from '@/session/useVandelorix';
import * as cardTexts from '@/training-data/workout/cardTexts';
import { SampleCard } from '@/workout-ui/card/samples/SampleCard';
import { SampleSupersets } from '@/workout-ui/card/samples/SampleSupersets';
import { runningWorkout } from '@/workout-ui/card/samples/sampleWorkouts';
import { useSampleWorkout } from '@/workout-ui/card/samples/useSampleWorkout';
import * as setColumns from '@/workout-ui/set/setColumns';
import * as setRowTexts from '@/workout-ui/set/setRowTexts';

const session = createStore({ selectedProfile: null, canEdit: true } as unknown as SessionContext);
const show = (children: ReactNode) =>
  render(<SessionStoreContext value={session}>{children}</SessionStoreContext>);

function Workout({ only }: { only?: string }) {
  const { views, actions } = useSampleWorkout(runningWorkout);
  return views
    .filter(view => !only || view.local.id === only)
    .map(view => <SampleCard key={view.local.id} view={view} actions={actions} />);
}

const button = (name: string | RegExp) => screen.getAllByRole('button', { name })[0] as never;
const cell = (name: string) => screen.getAllByLabelText(name)[0] as never;

test('a tick draws the ticked row, the row that becomes current and their card', async () => {
  await show(<Workout />);
  const rows = jest.spyOn(setRowTexts, 'rowSpoken');
  const cards = jest.spyOn(cardTexts, 'cardOverline');
  const tableHeads = jest.spyOn(setColumns, 'columnHeader');

  await fireEvent.press(button('Отметить подход 3 выполненным'));
  expect(rows.mock.calls.map(([row]) => row.set.id)).toEqual(['running-4', 'running-5']);
  expect(cards.mock.calls.map(([view]) => view.local.id)).toEqual(['running']);
  expect(tableHeads).not.toHaveBeenCalled();

  rows.mockClear();
  await fireEvent(cell('Вес подхода 4'), 'focus');
  await fireEvent.changeText(cell('Вес подхода 4'), '9');
  expect(new Set(rows.mock.calls.map(([row]) => row.set.id))).toEqual(new Set(['running-5']));
  jest.restoreAllMocks();
});

test('the tick of a set without a weight asks for the weight', async () => {
  await show(<Workout only="fresh" />);
  await fireEvent.changeText(cell('Повторы подхода 1'), '5');
  await fireEvent.press(button('Отметить подход 1 выполненным'));
  expect(screen.queryByRole('button', { name: 'Отменить подход 1' })).toBeNull();
  await fireEvent.changeText(cell('Вес подхода 1'), '60');
  await fireEvent.press(button('Отметить подход 1 выполненным'));
  expect(screen.getByRole('button', { name: 'Отменить подход 1' })).toBeTruthy();
});

test('a finished round is one line until it is pressed, and then stays open', async () => {
  await show(<SampleSupersets />);
  await fireEvent.press(button('Круг 1 сделан: Р\u00A030\u00A0×\u00A012, 25\u00A0×\u00A012'));
  await fireEvent.press(button('Свернуть суперсет А'));
  await fireEvent.press(button('Развернуть суперсет А'));
  expect(
    screen.getByLabelText(/^А1 Сгибания со штангой, круг 1, разминка: 30 кг × 12, выполнен/),
  ).toBeTruthy();
  await fireEvent.press(button('Круг 1'));
  expect(
    within(screen.getByRole('button', { name: /^Круг 1 сделан/ })).getByText(/30/),
  ).toBeTruthy();
});

test('what a screen reader would miss is said: the unit of a distance, the note and zone of a member', async () => {
  await show(
    <>
      <Workout only="cardio" />
      <SampleSupersets />
    </>,
  );
  expect(cell('Дистанция подхода 2, км')).toBeTruthy();
  const member = screen.getByRole('button', { name: /^А1 Сгибания со штангой.*: техника$/ });
  expect(member.props.accessibilityHint).toMatch(/^Каждой рукой\. \d+–\d+% от 1ПМ$/);
});

test('other units leave no old one in open cards, aloud neither', async () => {
  const settings = createSettingsService(createMemoryDisk());
  await show(
    <AppSettingsContext value={settings}>
      <ThemeProvider>
        <Workout />
        <SampleSupersets />
      </ThemeProvider>
    </AppSettingsContext>,
  );
  const inKilograms = () => JSON.stringify(screen.toJSON()).match(/[^"]*кг[^"]*/g) ?? [];
  expect(inKilograms().length).toBeGreaterThan(10);
  await act(async () => settings.update({ units: 'imperial' }));
  expect(inKilograms()).toEqual([]);
  await act(async () => settings.update({ units: 'metric' }));
});
