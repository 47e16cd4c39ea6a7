/*
 * Tests the sheet for entering sizes as a user meets it, by labels, texts and buttons. Most tests
 * go through `open`, which renders the sheet for a fresh diary with mocked actions and checks what
 * reaches `save`. The last one renders the editor around the sheet instead, with fake timers.
 * Since `save` is a mock, the stored days stay the same throughout, and anything else seen after
 * reopening comes from the kept input.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import type { ComponentProps } from 'react';

import { SizesSheet } from '@/body/sizes/sheet/SizesSheet';
import { useSizesEditor } from '@/body/tab/useSizesEditor';
import { addDays, dayKey } from '@/foundation/language/days';
import { setUnitSystem } from '@/foundation/language/units';
import { createStore } from '@/foundation/store/store';
import type { Profile } from '@/records/accountRecords';
import type { BodySizesDay } from '@/records/operationTypes';
import type { SessionContext } from '@/session/sessionTypes';
import { SessionStoreContext } from '@/session/useVandelorix';

const today = dayKey(new Date());
const yesterday = dayKey(addDays(new Date(), -1));
const save = jest.fn();
const closed = jest.fn();

/**
 * The only stored day: the athlete entered the weight and the coach the left thigh. The tests rely
 * on 80 and 55 as previous values.
 */
const days: BodySizesDay[] = [
  {
    measured_on: yesterday,
    weight_kg: 80,
    weight_by_coach: false,
    girths: [{ point: 'thigh', side: 'left', cm: 55, by_coach: true }],
    by_coach: true,
  },
];
const sizes = {
  days,
  ready: true,
  known: true,
  waiting: 0,
  bothSides: false,
  sides: {},
  setSide: jest.fn(),
  setBothSides: jest.fn(),
  save,
  remove: jest.fn(),
  restore: jest.fn(),
};

/**
 * Makes the diary ids unique across the tests of the file.
 */
let people = 0;

/** Opens another diary each time, because what was typed into one waits there. */
async function open(
  relationship: 'self' | 'coach',
  props: Partial<ComponentProps<typeof SizesSheet>> = {},
) {
  people += 1;
  const diary = { id: `diary${people}`, display_name: 'Анна Ким', relationship } as Profile;
  const session = createStore({
    selectedProfile: diary,
    canEdit: true,
    measurements: [],
  } as unknown as SessionContext);
  // The mocks are shared by all tests, so calls from an earlier one must be cleared before
  // counting.
  save.mockClear();
  closed.mockClear();
  const sheet = (
    <SessionStoreContext value={session}>
      <SizesSheet
        sizes={sizes}
        initialDate={today}
        onDelete={jest.fn()}
        onClose={closed}
        {...props}
      />
    </SessionStoreContext>
  );
  const { unmount } = await render(sheet);
  // Closing is a bare unmount, without saving. Opening again renders the same element, hence the
  // same diary and initial date.
  return { close: unmount, openAgain: () => render(sheet) };
}

/** The choice of a side bears the same name as its field. */
const field = (name: string) => screen.getAllByLabelText(name).at(-1) as never;
const type = (name: string, text: string) => fireEvent.changeText(field(name), text);
const press = (name: string | RegExp) => fireEvent.press(screen.getByRole('button', { name }));

test('far values are confirmed one by one, and then all of them are saved', async () => {
  // The left thigh is chosen because only that side has a previous value, without which 70 would
  // have nothing to be compared with.
  await open('self', { sizes: { ...sizes, sides: { thigh: 'left' } } });
  await type('Вес', '90');
  await type('Левое бедро', '70');
  await press('Сохранить');
  // Two values are doubtful, 80 to 90 and 55 to 70; the question names the first and counts the
  // other as one more.
  screen.getByText(/^Вес · было 80 за .*, стало 90 и ещё 1\. Так и записать\?$/);
  await press('Записать');
  screen.getByText(/^Левое бедро · было 55 за .*, стало 70\. Так и записать\?$/);
  // The first confirmation must not save anything while the second value is still open.
  expect(save).not.toHaveBeenCalled();
  await press('Записать');
  expect(save).toHaveBeenCalledWith(today, {
    weight_kg: 90,
    girths: [{ point: 'thigh', side: 'left', cm: 70 }],
  });
  expect(closed).toHaveBeenCalledTimes(1);
});

test('what was typed waits for its day, also when the sheet was closed by mistake', async () => {
  const { close, openAgain } = await open('self');
  await type('Вес', '8');
  // A weight of 8 is refused with a message about the range, so nothing is saved and the sheet
  // stays.
  await press('Сохранить');
  screen.getByText(/^Вес · от/);
  await type('Вес', '81');
  await close();
  // The waiting 81 kg must appear converted: 81 / 0.45359237 is about 178.57, shown as 178,6.
  setUnitSystem('imperial');
  const inPounds = await openAgain();
  screen.getByDisplayValue('178,6');
  await inPounds.unmount();
  // The unit system is a global setting, so it has to be set back before the checks in kilograms
  // and for later tests.
  setUnitSystem('metric');
  await openAgain();
  screen.getByDisplayValue('81');
  await press('Сохранить');
  expect(save).toHaveBeenCalledWith(today, { weight_kg: 81 });
  // The save has used up what was typed, so a second press finds nothing to save and asks for a
  // value.
  await press('Сохранить');
  screen.getByText('Введите вес или обхват');
});

test('no emptied field comes back, and after a save nothing typed for another day', async () => {
  const { close, openAgain } = await open('self', { initialDate: yesterday });
  await type('Вес', '');
  await close();
  const again = await openAgain();
  // The emptied weight was not kept: the stored 80 is back after reopening.
  screen.getByDisplayValue('80');
  await type('Вес', '81');
  // At this point 81 is typed for yesterday but not saved; the date then changes, and the same
  // number is typed for today.
  await press('Сегодня');
  await type('Вес', '81');
  await press('Сохранить');
  expect(save).toHaveBeenCalledWith(today, { weight_kg: 81 });
  await again.unmount();
  await openAgain();
  // Yesterday shows its stored 80 and not the 81 typed before the date was changed, so saving one
  // day also dropped the input of the other.
  screen.getByDisplayValue('80');
});

test('a coach sees whose diary it is and who measured', async () => {
  await open('coach', { initialDate: yesterday });
  screen.getByText('Анна Ким · дневник спортсмена');
  screen.getByText('Записано · Анна Ким · 80');
  screen.getByText('Записано · тренер · 55');
  // Emptying a stored value means deleting it: the note changes, and the patch holds null for the
  // weight and does not mention the untouched girth.
  await type('Вес', '');
  screen.getByText('Удалит значение · Анна Ким · 80');
  await press(/^Сохранить · Анна Ким за /);
  expect(save).toHaveBeenCalledWith(yesterday, { weight_kg: null });
});

test('a day opens also at the very moment when the sheet before it has gone', async () => {
  jest.useFakeTimers();
  const diary = { id: 'own', relationship: 'self' } as Profile;
  const session = createStore({
    selectedProfile: diary,
    canEdit: true,
    measurements: [],
  } as unknown as SessionContext);
  // Filled in when `Page` renders, so that the test can open the editor from outside the
  // component.
  let write = () => {};
  function Page() {
    const editor = useSizesEditor(sizes, jest.fn());
    write = () => editor.open(yesterday);
    return editor.sheet;
  }
  await render(
    <SessionStoreContext value={session}>
      <Page />
    </SessionStoreContext>,
  );
  await act(async () => write());
  await press(/^Удалить запись за/);
  // The day is opened first and the time moves on within the same `act`, so timers left by the
  // closing sheet run after the new opening. They must not take the new sheet away.
  await act(async () => {
    write();
    jest.advanceTimersByTime(300);
  });
  screen.getByText(/^Удалить запись за/);
  jest.useRealTimers();
});
