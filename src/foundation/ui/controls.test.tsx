import { act, fireEvent, render, screen } from '@testing-library/react-native';
import type { ReactNode } from 'react';
import { StyleSheet } from 'react-native';

import { A11yContext, type A11yState, useA11y } from '@/foundation/settings/useA11y';
import { Chip } from '@/foundation/ui/Chip';
import { MainButton } from '@/foundation/ui/MainButton';
import { Pressable } from '@/foundation/ui/Pressable';
import { Row } from '@/foundation/ui/Row';
import { Sheet } from '@/foundation/ui/sheet/Sheet';
import { useSheet } from '@/foundation/ui/sheet/useSheet';
import { Text } from '@/foundation/ui/Text';
import { TopBar } from '@/foundation/ui/TopBar';

function Scaled({ children, ...flags }: Partial<A11yState> & { children: ReactNode }) {
  return <A11yContext value={{ ...useA11y(), ...flags }}>{children}</A11yContext>;
}

const lookOf = (text: string) => StyleSheet.flatten(screen.getByText(text).props.style);

test('texts grow with the phone and take the bolder face; fixed ones stay', async () => {
  await render(
    <Scaled fontScale={1.5} boldText>
      <Text style={{ fontSize: 16, fontFamily: 'Manrope_500Medium' }}>Подход</Text>
      <Text allowFontScaling={false} style={{ fontSize: 16 }}>
        Знак
      </Text>
      <Text>
        Вес <Text style={{ color: 'red' }}>80</Text>
      </Text>
    </Scaled>,
  );
  expect(lookOf('Подход')).toMatchObject({ fontSize: 24, fontFamily: 'Manrope_700Bold' });
  expect(lookOf('Знак')).toEqual({ fontSize: 16 });
  expect(lookOf('80').fontSize).toBeUndefined();
});

test('a row is a button only when it can be pressed', async () => {
  const open = jest.fn();
  await render(
    <>
      <Row title="Единицы" value="кг" onPress={open} />
      <Row title="Версия" value="1.0" />
    </>,
  );
  await fireEvent.press(screen.getByRole('button', { name: 'Единицы: кг' }));
  expect(open).toHaveBeenCalledTimes(1);
  expect(screen.getAllByRole('button')).toHaveLength(1);
});

test('a busy main button ignores presses', async () => {
  const save = jest.fn();
  await render(<MainButton label="Сохранить" busy onPress={save} />);
  const button = screen.getByRole('button', { name: 'Сохранить', busy: true, disabled: true });
  await fireEvent.press(button);
  expect(save).not.toHaveBeenCalled();
});

test.each([
  ['radio', { checked: true }],
  ['checkbox', { checked: true }],
  ['tab', { selected: true }],
  ['button', { selected: true }],
] as const)('a chip that is a %s says that it is chosen', async (role, state) => {
  const press = jest.fn();
  await render(
    <>
      <Chip on role={role} label="Грудь" hint="Жим" onPress={press} />
      <Chip on={false} disabled role={role} label="Спина" onPress={press} />
    </>,
  );
  await fireEvent.press(screen.getByRole(role, { name: 'Грудь', ...state }));
  await fireEvent.press(screen.getByRole(role, { name: 'Спина', disabled: true }));
  expect(press).toHaveBeenCalledTimes(1);
  expect(screen.getAllByRole(role, state)).toHaveLength(1);
});

test('a card that opens something takes no second press', async () => {
  const open = jest.fn();
  await render(<Pressable busy accessibilityLabel="Повторить" onPress={open} />);
  await fireEvent.press(
    screen.getByRole('button', { name: 'Повторить', busy: true, disabled: true }),
  );
  expect(open).not.toHaveBeenCalled();
});

test.each([
  ['Прогресс', 'Назад: Прогресс'],
  ['Назад', 'Назад'],
  [undefined, 'Назад'],
])('the top bar with "%s" beside its arrow says "%s"', async (back, name) => {
  const leave = jest.fn();
  await render(<TopBar back={back} title="Серия" onBack={leave} />);
  expect(screen.getByRole('header', { name: 'Серия' })).toBeOnTheScreen();
  await fireEvent.press(screen.getByRole('button', { name }));
  expect(leave).toHaveBeenCalledTimes(1);
});

test('what a sheet opens next waits until the sheet has gone', async () => {
  jest.useFakeTimers();
  const next = jest.fn();
  function Menu() {
    const sheet = useSheet();
    return (
      <>
        <Row title="Меню" onPress={sheet.open} />
        <Sheet {...sheet.props} title="Упражнение">
          <Row title="Заменить" onPress={() => sheet.close(next)} />
        </Sheet>
      </>
    );
  }
  await render(<Menu />);
  await fireEvent.press(screen.getByRole('button', { name: 'Меню' }));
  await fireEvent.press(screen.getByRole('button', { name: 'Заменить' }));
  expect(screen.queryByText('Упражнение')).toBeNull();
  expect(next).not.toHaveBeenCalled();
  await act(async () => jest.advanceTimersByTime(300));
  expect(next).toHaveBeenCalledTimes(1);
  jest.useRealTimers();
});
