import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { GestureHandlerRootView } from 'react-native-gesture-handler';

import { type ToastHandle, useToast } from '@/foundation/toast/useToast';
import { Text } from '@/foundation/ui/Text';

const drawn = jest.fn<void, [ToastHandle]>();
let toast: ToastHandle;

function Screen() {
  const toast = useToast();
  drawn(toast);
  return (
    <GestureHandlerRootView>
      <Text>Экран</Text>
      {toast.element}
    </GestureHandlerRootView>
  );
}

const later = (ms: number) => act(async () => jest.advanceTimersByTime(ms));
const undo = () => ({ actionLabel: 'Вернуть', onAction: jest.fn(), onExpire: jest.fn() });

beforeEach(async () => {
  jest.useFakeTimers();
  drawn.mockClear();
  await render(<Screen />);
  toast = drawn.mock.calls[0]?.[0] as ToastHandle;
});
afterEach(() => jest.useRealTimers());

test('a newer toast commits the one that it replaces, and the screen is not drawn again', async () => {
  const [first, second] = [undo(), undo()];
  await act(async () => {
    toast.show({ message: 'Первый', ...first });
    toast.show({ message: 'Второй', ...second });
    expect(first.onExpire).toHaveBeenCalledTimes(1);
  });
  expect(screen.queryByText('Первый')).toBeNull();
  await later(5000);
  expect(screen.queryByText('Второй')).toBeNull();
  expect([first.onExpire, second.onExpire].map(call => call.mock.calls.length)).toEqual([1, 1]);
  expect(drawn).toHaveBeenCalledTimes(1);
});

test.each([
  ['Вернуть', 1, 0],
  ['Закрыть уведомление', 0, 1],
])('the button "%s" ends the toast in its own way only', async (name, acted, expired) => {
  const calls = undo();
  await act(async () => toast.show({ message: 'Удалено', ...calls }));
  await fireEvent.press(screen.getByRole('button', { name }));
  await later(10_000);
  expect(screen.queryByText('Удалено')).toBeNull();
  expect(calls.onAction).toHaveBeenCalledTimes(acted);
  expect(calls.onExpire).toHaveBeenCalledTimes(expired);
});

test.each([
  ['hidden', () => act(async () => toast.hide())],
  ['left with its screen', () => screen.unmount()],
])('a toast that is %s runs nothing', async (_, end) => {
  const calls = undo();
  await act(async () => toast.show({ message: 'Удалено', ...calls }));
  await end();
  await later(10_000);
  expect(calls.onAction).not.toHaveBeenCalled();
  expect(calls.onExpire).not.toHaveBeenCalled();
});

test('an action that failed keeps its button, also behind a newer toast, until it works', async () => {
  const answers: ((failure?: Error) => void)[] = [];
  const restore = jest.fn(
    () =>
      new Promise<void>((resolve, reject) => {
        answers.push(failure => (failure ? reject(failure) : resolve()));
      }),
  );
  const answer = (failure?: Error) => act(async () => answers.shift()?.(failure));
  const press = () => fireEvent.press(screen.getByRole('button', { name: 'Вернуть' }));

  await act(async () =>
    toast.show({ message: 'Удалено', actionLabel: 'Вернуть', onAction: restore }),
  );
  await press();
  await press();
  await later(10_000);
  screen.getByText('Удалено');
  expect(restore).toHaveBeenCalledTimes(1);

  await answer(new Error('Уже занято'));
  await later(10_000);
  screen.getByText('Уже занято');

  await act(async () => toast.show({ message: 'Другое' }));
  expect(screen.queryByText('Уже занято')).toBeNull();
  await later(5000);
  await press();
  await answer();
  expect(screen.queryByRole('button')).toBeNull();
  expect(restore).toHaveBeenCalledTimes(2);
});
