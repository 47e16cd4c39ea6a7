import { fireEvent, render, screen } from '@testing-library/react-native';

import type { OwnTemplates } from '@/sets/own/useOwnSets';
import { MissingTemplate } from '@/sets/preview/MissingTemplate';

const notice = { kind: 'gone', diaryId: 'anna', id: 'set', name: 'Ноги', key: 1 };

test('a template that another device has deleted says so in its own place, and comes back', async () => {
  const restore = jest.fn();
  const own = { notice, restore } as unknown as OwnTemplates;
  const { rerender } = await render(<MissingTemplate id="other" own={own} />);
  expect(screen.getByText('Набор не найден.')).toBeOnTheScreen();
  await rerender(<MissingTemplate id="set" own={own} />);
  expect(screen.getByText(/^Набор «Ноги» удалён/)).toBeOnTheScreen();
  await fireEvent.press(screen.getByRole('button', { name: 'Вернуть' }));
  expect(restore).toHaveBeenCalledWith('set', 'anna');
});
