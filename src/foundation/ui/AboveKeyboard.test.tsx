import { fireEvent, render, screen } from '@testing-library/react-native';
import { View } from 'react-native';

import { AboveKeyboard } from '@/foundation/ui/AboveKeyboard';

test('a page under a band ends above the keyboard, which also covers the place of the buttons', async () => {
  const BAND = 56;
  Object.assign(View.prototype, {
    measureInWindow: (tell: (x: number, y: number) => void) => tell(0, BAND),
  });
  await render(<AboveKeyboard testID="page" spare={12} />);
  const offset = () => screen.getByTestId('page').props.keyboardVerticalOffset;
  expect(offset()).toBe(-12);
  await fireEvent(screen.getByTestId('page'), 'layout', { nativeEvent: { layout: { y: 0 } } });
  expect(offset()).toBe(BAND - 12);
});
